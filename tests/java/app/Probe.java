package jp.morrowick.Quorvane;

public class Probe {
    static native String ask(String text, boolean onWorker);

    // Null when all is well.
    public static String run(String library) {
        System.load(library);
        if (App.getAppVer().isEmpty()) return "the game doesn't tell its version";
        for (boolean onWorker : new boolean[] {false, true}) {
            String answer = ask("A\uD83E\uDD8A", onWorker);
            if (!answer.equals("A\uD83E\uDD8A3")) return (onWorker ? "worker: " : "main thread: ") + answer;
        }
        return null;
    }
}
