package jp.morrowick.Quorvane;

public class App {
    public static native String getAppVer();
}
