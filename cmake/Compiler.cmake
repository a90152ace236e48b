set(CMAKE_CXX_STANDARD 17)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_C_STANDARD 11)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_POSITION_INDEPENDENT_CODE ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR})
set(CMAKE_LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR})

option(SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)

add_compile_options(-Wall -Wextra -Wno-unused-parameter -ffile-prefix-map=${PROJECT_SOURCE_DIR}=.)
# Every machine must compute the same battle, to the last digit: no fused multiply-add behind our back.
add_compile_options(-ffp-contract=off)
add_link_options(-fuse-ld=lld)
# The compiler cache takes part only if precompiled headers are named in what it reads.
add_compile_options($<$<COMPILE_LANGUAGE:CXX>:-fpch-preprocess>)

if(SANITIZE)
    # -O0 compiles in less than half the time of -O1, and the tests do not need the speed.
    set(CMAKE_CXX_FLAGS_DEBUG "-O0 -g1")
    set(CMAKE_C_FLAGS_DEBUG "-O0 -g1")
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
else()
    set(CMAKE_CXX_FLAGS_RELWITHDEBINFO "-O2 -g1")
    set(CMAKE_C_FLAGS_RELWITHDEBINFO "-O2 -g1")
endif()

# One compiler cache for all checkouts on the machine.
find_program(CCACHE ccache)
if(CCACHE)
    set(launcher ${PROJECT_SOURCE_DIR}/cmake/compile ${PROJECT_SOURCE_DIR} ${CCACHE})
    set(CMAKE_C_COMPILER_LAUNCHER ${launcher})
    set(CMAKE_CXX_COMPILER_LAUNCHER ${launcher})
endif()
