# What ctest runs depends on the preset: all tests and short fuzzing in "check", tests with several threads in
# "thread", benchmarks in "play". The target "checked" builds just that.
include(GoogleTest)
add_custom_target(checked)

# Headers that every test includes are precompiled. The tests themselves are built without optimisation, which halves
# their build time; the code under test is built as usual.
set(test_headers <gmock/gmock.h> <gtest/gtest.h>)
add_library(common_test_options INTERFACE)
target_compile_options(common_test_options INTERFACE -O0)
target_link_libraries(common_test_options INTERFACE fmt::fmt GTest::gtest GTest::gmock GTest::gtest_main)
if(SANITIZE)
    add_library(common_tests OBJECT ${CMAKE_SOURCE_DIR}/cmake/SanitizerOptions.cpp)
    target_link_libraries(common_tests PUBLIC common_test_options)
    target_precompile_headers(common_tests PRIVATE ${common_headers} ${test_headers})
endif()

# Builds the tests of a folder as one program. THREADS: they use several threads, so they also run with the thread
# sanitizer. WITH: source files of other folders' tests that these tests use, as paths below tests/.
function(add_test_folder name)
    cmake_parse_arguments(ARG "THREADS" "" "USES;WITH" ${ARGN})
    if(NOT SANITIZE OR (SANITIZE STREQUAL "thread" AND NOT ARG_THREADS))
        return()
    endif()
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*.cpp)
    if(NOT sources) # none yet
        return()
    endif()
    list(TRANSFORM ARG_WITH PREPEND ${CMAKE_SOURCE_DIR}/tests/)
    add_executable(test_${name} ${sources} ${ARG_WITH})
    target_include_directories(test_${name} PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    find_precompiled(headers ${ARG_USES})
    target_link_libraries(test_${name} PRIVATE common_tests ${ARG_USES} PkgConfig::HTTPLIB)
    target_precompile_headers(test_${name} REUSE_FROM ${headers}_tests)
    gtest_discover_tests(test_${name} DISCOVERY_TIMEOUT 60 PROPERTIES TIMEOUT 120)
    add_dependencies(checked test_${name})
endfunction()

# Builds benchmarks/NAME.cpp. Its limits are described in benchmarks/Limit.h.
function(add_benchmark name)
    cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
    if(SANITIZE)
        return()
    endif()
    add_executable(benchmark_${name} benchmarks/${name}.cpp benchmarks/Limit.cpp benchmarks/Allocations.cpp)
    find_precompiled(headers ${ARG_USES})
    target_link_libraries(benchmark_${name} PRIVATE common ${ARG_USES} benchmark::benchmark)
    target_include_directories(benchmark_${name} PRIVATE ${CMAKE_SOURCE_DIR}/tests) # for their fixtures
    target_precompile_headers(benchmark_${name} REUSE_FROM ${headers})
    add_test(NAME ${name} COMMAND benchmark_${name})
    set_tests_properties(${name} PROPERTIES RUN_SERIAL TRUE TIMEOUT 300)
    add_dependencies(checked benchmark_${name})
endfunction()

# Builds tests/fuzz/NAME.cpp, whose first inputs are in tests/fuzz/NAME/. WATCH: the source files under test. They are
# compiled once more, so that the fuzzer sees which code its inputs reach. ctest runs a limited number of inputs with
# a fixed seed; started by hand, the fuzzer runs until it finds an error.
function(add_fuzzer name)
    cmake_parse_arguments(ARG "" "" "WATCH;USES" ${ARGN})
    if(NOT SANITIZE MATCHES "address")
        return()
    endif()
    file(GLOB first_inputs CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/fuzz/${name}/*)
    list(JOIN first_inputs "," first_inputs)
    add_executable(fuzz_${name} tests/fuzz/${name}.cpp ${ARG_WATCH})
    target_compile_options(fuzz_${name} PRIVATE -fsanitize-coverage=inline-8bit-counters,pc-table,trace-cmp)
    target_link_options(fuzz_${name} PRIVATE -fsanitize=fuzzer)
    target_link_libraries(fuzz_${name} PRIVATE common ${ARG_USES})
    target_precompile_headers(fuzz_${name} REUSE_FROM common)
    add_test(NAME Fuzz.${name} COMMAND fuzz_${name} -seed=1 -runs=20000 -max_total_time=60 -timeout=20
        -seed_inputs=${first_inputs})
    set_tests_properties(Fuzz.${name} PROPERTIES TIMEOUT 300)
    add_dependencies(checked fuzz_${name})
endfunction()
