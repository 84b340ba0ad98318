# What every program is built with: the standard headers that nearly every file includes, parsed once, and the
# sanitizers' options.
set(common_headers <algorithm> <array> <atomic> <chrono> <cmath> <coroutine> <cstdint> <functional> <map> <memory>
    <mutex> <optional> <span> <stdexcept> <string> <string_view> <thread> <tuple> <type_traits> <typeindex>
    <unordered_map> <utility> <variant> <vector> <fmt/format.h>)
add_library(common OBJECT ${CMAKE_SOURCE_DIR}/cmake/SanitizerOptions.cpp)
target_precompile_headers(common PRIVATE ${common_headers})
target_link_libraries(common PRIVATE fmt::fmt)

# Adds headers of our own to those that are parsed once, for all folders that are added from here on. They must be
# stable: each change to one of them, or to what it includes, builds all those folders anew.
function(precompile_from_here)
    cmake_parse_arguments(ARG "" "" "USES;HEADERS" ${ARGN})
    add_library(common_world OBJECT ${CMAKE_SOURCE_DIR}/cmake/SanitizerOptions.cpp)
    target_link_libraries(common_world PRIVATE ${ARG_USES})
    target_precompile_headers(common_world PRIVATE ${common_headers} ${ARG_HEADERS})
    if(SANITIZE)
        add_library(common_world_tests OBJECT ${CMAKE_SOURCE_DIR}/cmake/SanitizerOptions.cpp)
        target_link_libraries(common_world_tests PUBLIC common_test_options PRIVATE ${ARG_USES})
        target_precompile_headers(common_world_tests PRIVATE ${common_headers} ${test_headers} ${ARG_HEADERS})
    endif()
    set(precompiled common_world PARENT_SCOPE)
endfunction()
set(precompiled common)

# Which precompiled headers suit a program that uses these folders: the richest that one of them was built with.
function(find_precompiled result)
    set(${result} common PARENT_SCOPE)
    foreach(used ${ARGN})
        get_target_property(with ${used} PRECOMPILED)
        if(with STREQUAL common_world)
            set(${result} common_world PARENT_SCOPE)
        endif()
    endforeach()
endfunction()

# A folder of src/ becomes a library of the same name. Its headers are reached through a folder of links, which
# holds nothing else: so the compiler itself refuses to include from a folder that is not listed under USES.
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

# The schemas of a folder of src/ become message classes, in a library of their own: NAME_messages. They are built,
# never committed. Their headers are reached like the folder's own, as "protocol/common.pb.h"; they are system
# headers, which our warnings leave alone.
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

# A program that is made of one folder of src/, which nobody else sees.
function(add_program name)
    cmake_parse_arguments(ARG "" "AT" "USES" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${ARG_AT}/*.cpp)
    add_executable(${name} ${sources})
    find_precompiled(headers ${ARG_USES})
    target_link_libraries(${name} PRIVATE common ${ARG_USES})
    target_precompile_headers(${name} REUSE_FROM ${headers})
endfunction()
