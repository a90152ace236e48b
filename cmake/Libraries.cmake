# The system libraries, all behind one target.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
pkg_check_modules(SYSTEM_LIBRARIES REQUIRED IMPORTED_TARGET
    sqlcipher libcurl libcjson zlib minizip openssl sdl2 egl glesv2 freetype2 libpng)
find_package(box2d REQUIRED)

# Only the Android header declares the functions as they are on a device; a JDK's jni.h differs.
find_path(ANDROID_JNI_INCLUDE jni.h PATHS /usr/include/android/nativehelper NO_DEFAULT_PATH REQUIRED)

add_library(game_libraries INTERFACE)
target_include_directories(game_libraries SYSTEM INTERFACE ${ANDROID_JNI_INCLUDE})
target_link_libraries(game_libraries INTERFACE PkgConfig::SYSTEM_LIBRARIES box2d::box2d Threads::Threads)
target_compile_definitions(game_libraries INTERFACE SQLITE_HAS_CODEC MSGPACK_NO_BOOST)
