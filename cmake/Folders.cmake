# Headers that nearly every file includes are precompiled: they are parsed once, not once for each file. "common" has
# those of the libraries, for all folders. It also links the sanitizers' options into each program.
set(common_headers <algorithm> <array> <atomic> <chrono> <cmath> <condition_variable> <coroutine> <cstdint>
    <filesystem> <functional> <iomanip> <map> <memory> <mutex> <optional> <random> <ranges> <set> <span> <sstream>
    <stdexcept> <string> <string_view> <thread> <tuple> <type_traits> <typeindex> <unordered_map> <unordered_set>
    <utility> <variant> <vector> <fmt/format.h> <glm/glm.hpp> <nlohmann/json.hpp>)
add_library(common OBJECT ${CMAKE_SOURCE_DIR}/cmake/SanitizerOptions.cpp)
target_link_libraries(common PRIVATE fmt::fmt glm::glm nlohmann_json::nlohmann_json)
target_precompile_headers(common PRIVATE ${common_headers})
set(precompiled common)
set_property(GLOBAL PROPERTY PRECOMPILED common)

# Adds headers of our own to the precompiled ones, for all folders that are added below this call, and for their tests.
# They must be stable: a change to one of them, or to a header that it includes, rebuilds all those folders.
function(precompile_from_here name)
    cmake_parse_arguments(ARG "" "" "USES;HEADERS;TEST_HEADERS" ${ARGN})
    list(APPEND common_headers ${ARG_HEADERS})
    list(APPEND test_headers ${ARG_TEST_HEADERS})
    add_library(${name} OBJECT ${CMAKE_SOURCE_DIR}/cmake/SanitizerOptions.cpp)
    target_link_libraries(${name} PRIVATE ${ARG_USES})
    target_precompile_headers(${name} PRIVATE ${common_headers})
    if(SANITIZE)
        add_library(${name}_tests OBJECT ${CMAKE_SOURCE_DIR}/cmake/SanitizerOptions.cpp)
        target_link_libraries(${name}_tests PRIVATE common_test_options ${ARG_USES})
        target_include_directories(${name}_tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
        target_precompile_headers(${name}_tests PRIVATE ${common_headers} ${test_headers})
    endif()
    set(common_headers ${common_headers} PARENT_SCOPE)
    set(test_headers ${test_headers} PARENT_SCOPE)
    set(precompiled ${name} PARENT_SCOPE)
    set_property(GLOBAL APPEND PROPERTY PRECOMPILED ${name})
endfunction()

# Finds the precompiled headers for a program that uses these folders: the largest set that one of them was built with.
function(find_precompiled result)
    get_property(all GLOBAL PROPERTY PRECOMPILED)
    set(richest 0)
    foreach(used ${ARGN})
        get_target_property(with ${used} PRECOMPILED)
        list(FIND all "${with}" place)
        if(place GREATER richest)
            set(richest ${place})
        endif()
    endforeach()
    list(GET all ${richest} name)
    set(${result} ${name} PARENT_SCOPE)
endfunction()

# Makes a folder of src/ a library of the same name. Its headers are included through a link in a folder that has
# nothing else, so the compiler finds only headers of the folders that are listed under USES, and of those that they
# use.
function(add_folder name)
    cmake_parse_arguments(ARG "" "AT" "USES" ${ARGN})
    if(NOT ARG_AT)
        set(ARG_AT src/${name})
    endif()
    foreach(used ${ARG_USES}) # so there are no circles
        if(NOT TARGET ${used})
            message(FATAL_ERROR "${name} uses ${used}, which is not listed above it.")
        endif()
    endforeach()
    set(links ${CMAKE_BINARY_DIR}/include/${name})
    file(MAKE_DIRECTORY ${links})
    file(CREATE_LINK ${CMAKE_SOURCE_DIR}/${ARG_AT} ${links}/${name} SYMBOLIC)

    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${ARG_AT}/*.cpp)
    if(NOT sources) # nothing but headers
        add_library(${name} INTERFACE)
        target_include_directories(${name} INTERFACE ${links})
        target_link_libraries(${name} INTERFACE ${ARG_USES})
        return()
    endif()
    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${links})
    target_link_libraries(${name} PUBLIC ${ARG_USES})
    target_precompile_headers(${name} REUSE_FROM ${precompiled})
    set_target_properties(${name} PROPERTIES PRECOMPILED ${precompiled})
endfunction()

# Generates message classes from the schemas of a folder of src/, in a library of their own: NAME_messages. They are
# never committed. Their headers are included like the folder's own, as "protocol/common.pb.h", but as system headers,
# so that they raise no warnings.
function(add_messages name)
    set(schema_folder ${CMAKE_SOURCE_DIR}/src/${name})
    set(class_folder ${CMAKE_BINARY_DIR}/messages/${name})
    file(MAKE_DIRECTORY ${class_folder})
    file(GLOB schemas CONFIGURE_DEPENDS ${schema_folder}/*.proto)
    foreach(schema ${schemas})
        cmake_path(GET schema STEM file)
        list(APPEND sources ${class_folder}/${file}.pb.cc)
        list(APPEND headers ${class_folder}/${file}.pb.h)
    endforeach()
    add_custom_command(OUTPUT ${sources} ${headers} DEPENDS ${schemas}
        COMMAND protobuf::protoc -I ${schema_folder} --cpp_out ${class_folder} ${schemas}
        COMMENT "Generating the message classes of ${name}")
    add_library(${name}_messages STATIC ${sources} ${headers})
    target_compile_options(${name}_messages PRIVATE -w)
    target_include_directories(${name}_messages SYSTEM PUBLIC ${CMAKE_BINARY_DIR}/messages)
    target_link_libraries(${name}_messages PUBLIC protobuf::libprotobuf)
endfunction()

# Makes a program of one folder of src/, which no other target uses.
function(add_program name)
    cmake_parse_arguments(ARG "" "AT" "USES" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${ARG_AT}/*.cpp)
    add_executable(${name} ${sources})
    find_precompiled(headers ${ARG_USES})
    target_link_libraries(${name} PRIVATE common ${ARG_USES})
    target_precompile_headers(${name} REUSE_FROM ${headers})
endfunction()
