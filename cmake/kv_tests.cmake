# ./run switches this off, because it builds only the program. Tests and benchmarks are then built only if their
# libraries are installed.
option(NEED_TESTS "Whether the build fails without the libraries of the tests" ON)
set(required "")
if(NEED_TESTS)
    set(required REQUIRED)
endif()
find_package(GTest ${required})
find_package(benchmark ${required})
if(GTest_FOUND AND benchmark_FOUND)
    set(HAS_TESTS ON)
endif()

# kv_add_test(VARIANT PROGRAM [argument...])
#
# Adds a test with the name of its folder, and a variant after it if the folder has several tests: "src/console
# threads". It sets ${test} to this name for the caller.
function(kv_add_test variant)
    cmake_path(RELATIVE_PATH CMAKE_CURRENT_SOURCE_DIR BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE folder)
    add_test(NAME "${folder}${variant}" COMMAND ${ARGN})
    set(test "${folder}${variant}" PARENT_SCOPE)
endfunction()

# kv_add_test_parts(PROGRAM NUMBER)
#
# Splits the tests of a slow program into this many CTest tests, which run side by side and start first.
function(kv_add_test_parts program number)
    foreach(part RANGE 1 ${number})
        math(EXPR index "${part} - 1")
        kv_add_test(" ${part} of ${number}" ${CMAKE_COMMAND} -E env
            GTEST_TOTAL_SHARDS=${number} GTEST_SHARD_INDEX=${index} $<TARGET_FILE:${program}>)
        set_tests_properties("${test}" PROPERTIES COST 100)
    endforeach()
endfunction()

# kv_tests(NAME [PARTS number] [LINK library...])
#
# Makes the test program NAME_tests from tests/*_test.cpp in the calling folder. It runs without a display and with its
# own settings, see tests/support/main.cpp. With PARTS, it is split into this many tests.
function(kv_tests name)
    cmake_parse_arguments(PARSE_ARGV 1 arg "" "PARTS" "LINK")
    file(GLOB sources CONFIGURE_DEPENDS tests/*_test.cpp)
    if(NOT sources OR NOT HAS_TESTS)
        return()
    endif()
    add_executable(${name}_tests ${sources})
    target_link_libraries(${name}_tests PRIVATE test_support ${arg_LINK})
    set_target_properties(${name}_tests PROPERTIES
        RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/tests)
    kv_notice_new_headers(${name}_tests ${sources})
    if(arg_PARTS)
        kv_add_test_parts(${name}_tests ${arg_PARTS})
    else()
        kv_add_test("" ${name}_tests)
    endif()
endfunction()

# kv_thread_tests(NAME source...)
#
# Runs the editor's own queues and locks under the thread sanitizer. The sources are compiled into the test program and
# use no Qt, because the sanitizer doesn't know the locks inside Debian's Qt.
function(kv_thread_tests name)
    if(CMAKE_CXX_FLAGS MATCHES "-fsanitize" OR NOT HAS_TESTS)
        return()
    endif()
    add_executable(${name}_thread_tests ${ARGN})
    target_include_directories(${name}_thread_tests PRIVATE
        ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR}/platform ${CMAKE_SOURCE_DIR}/tests)
    target_compile_options(${name}_thread_tests PRIVATE -fsanitize=thread -g)
    target_link_options(${name}_thread_tests PRIVATE -fsanitize=thread)
    target_link_libraries(${name}_thread_tests PRIVATE GTest::gtest GTest::gtest_main Threads::Threads)
    set_target_properties(${name}_thread_tests PROPERTIES
        AUTOMOC OFF RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/tests)
    kv_add_test(" threads" ${name}_thread_tests)
endfunction()
