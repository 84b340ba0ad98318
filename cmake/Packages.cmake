# The libraries from Debian's packages that any folder may use, as one target: packages.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(Protobuf REQUIRED)
find_package(ZLIB REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(CURL REQUIRED)
find_package(nlohmann_json REQUIRED)
find_package(EXPAT REQUIRED)
find_package(ICU REQUIRED COMPONENTS i18n uc)
find_package(SQLite3 REQUIRED)
find_package(fmt REQUIRED)
find_package(glm REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
pkg_check_modules(SDL2 REQUIRED IMPORTED_TARGET sdl2)
pkg_check_modules(EGL REQUIRED IMPORTED_TARGET egl)
pkg_check_modules(GL REQUIRED IMPORTED_TARGET gl)
pkg_check_modules(FREETYPE REQUIRED IMPORTED_TARGET freetype2)
pkg_check_modules(PNG REQUIRED IMPORTED_TARGET libpng)
pkg_check_modules(TURBOJPEG REQUIRED IMPORTED_TARGET libturbojpeg)
pkg_check_modules(OPENAL REQUIRED IMPORTED_TARGET openal)
pkg_check_modules(SNDFILE REQUIRED IMPORTED_TARGET sndfile)
pkg_check_modules(BULLET REQUIRED IMPORTED_TARGET bullet) # for physics only
pkg_check_modules(HTTPLIB REQUIRED IMPORTED_TARGET cpp-httplib) # for the local servers and the tests only

add_library(packages INTERFACE)
target_link_libraries(packages INTERFACE Threads::Threads protobuf::libprotobuf ZLIB::ZLIB OpenSSL::Crypto
    OpenSSL::SSL CURL::libcurl nlohmann_json::nlohmann_json EXPAT::EXPAT ICU::i18n ICU::uc SQLite::SQLite3 fmt::fmt glm::glm
    PkgConfig::SDL2 PkgConfig::EGL PkgConfig::GL PkgConfig::FREETYPE PkgConfig::PNG PkgConfig::TURBOJPEG
    PkgConfig::OPENAL PkgConfig::SNDFILE)

# Recast, for navigation only. Debian's package describes itself to neither CMake nor pkg-config.
find_path(RECAST_HEADERS DetourCrowd.h PATH_SUFFIXES recastnavigation REQUIRED)
add_library(recast INTERFACE)
target_include_directories(recast SYSTEM INTERFACE ${RECAST_HEADERS})
foreach(part DetourCrowd Detour Recast)
    find_library(RECAST_${part} ${part} REQUIRED)
    target_link_libraries(recast INTERFACE ${RECAST_${part}})
endforeach()
