package jp.morrowick.Quorvane;

public class DeviceHelper {
    public static String echo(String text) {
        return text + text.length();
    }
}
