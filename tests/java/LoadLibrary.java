import java.net.URL;
import java.net.URLClassLoader;
import java.nio.file.Path;

// The application's classes have a loader of their own: native threads don't find them by name.
//   java LoadLibrary FOLDER_OF_CLASSES LIBRARY
public class LoadLibrary {
    public static void main(String[] arguments) throws Exception {
        URL classes = Path.of(arguments[0]).toUri().toURL();
        try (URLClassLoader loader = new URLClassLoader(new URL[] {classes}, null)) {
            Class<?> probe = loader.loadClass("jp.morrowick.Quorvane.Probe");
            Object failure = probe.getMethod("run", String.class).invoke(null, arguments[1]);
            if (failure != null) System.out.println(failure);
            Runtime.getRuntime().halt(failure == null ? 0 : 1);
        }
    }
}
