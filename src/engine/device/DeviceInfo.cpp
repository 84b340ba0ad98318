#include "engine/device/DeviceInfo.h"

#include "engine/values/Text.h"

#include <cstdlib>
#include <filesystem>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>
#include <sys/utsname.h>
#include <unistd.h>

namespace Engine {

namespace {

// The locale, as in "es_ES.UTF-8", or an empty text.
std::string LocaleOfTheMachine() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* set = std::getenv(variable);
        if (set && *set)
            return set;
    }
    return "";
}

std::string LanguageOfTheMachine() {
    // "C" and "POSIX" name no language.
    const std::string locale = LocaleOfTheMachine();
    const std::string code = locale.substr(0, locale.find_first_of("_.@"));
    return code.size() == 2 ? ToLower(code) : "en";
}

std::string CountryOfTheMachine() {
    const std::string locale = LocaleOfTheMachine();
    return locale.size() >= 5 && locale[2] == '_' ? ToUpper(locale.substr(3, 2)) : "";
}

std::string TimeZoneOfTheMachine() {
    if (const char* set = std::getenv("TZ"); set && *set)
        return set;
    std::error_code ignored;
    const std::string file = std::filesystem::read_symlink("/etc/localtime", ignored);
    constexpr std::string_view folder = "zoneinfo/";
    const std::size_t start = file.find(folder);
    return start == file.npos ? "" : file.substr(start + folder.size());
}

int MemoryOfTheMachine() {
    constexpr long Megabyte = 1024 * 1024;
    return static_cast<int>(sysconf(_SC_PHYS_PAGES) / (Megabyte / sysconf(_SC_PAGESIZE)));
}

bool IsCarrierNetwork(std::string_view interface) {
    return interface.starts_with("wwan") || interface.starts_with("ppp") || interface.starts_with("rmnet");
}

Reachability ReachabilityOfTheMachine() {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0)
        return Reachability::NotReachable;
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> interfaces(first, &freeifaddrs);
    auto reachability = Reachability::NotReachable;
    for (const ifaddrs* one = first; one; one = one->ifa_next) {
        const bool isUp = (one->ifa_flags & IFF_UP) && (one->ifa_flags & IFF_RUNNING);
        const int family = one->ifa_addr ? one->ifa_addr->sa_family : AF_UNSPEC;
        if (!isUp || (one->ifa_flags & IFF_LOOPBACK) || (family != AF_INET && family != AF_INET6))
            continue;
        if (!IsCarrierNetwork(one->ifa_name))
            return Reachability::LocalNetwork;
        reachability = Reachability::CarrierNetwork;
    }
    return reachability;
}

}

DeviceInfo::DeviceInfo()
    : _systemLanguage(LanguageOfTheMachine())
    , _systemCountry(CountryOfTheMachine())
    , _timeZone(TimeZoneOfTheMachine())
    , _systemMemory(MemoryOfTheMachine()) {
    utsname system = {};
    if (uname(&system) == 0) {
        _systemName = system.sysname;
        _systemVersion = system.release;
    }
}

void DeviceInfo::SetScreenSize(int width, int height) {
    _screenWidth = width;
    _screenHeight = height;
}

Rect DeviceInfo::SafeArea() const {
    return _safeArea.value_or(
        Rect{0, 0, static_cast<float>(_screenWidth), static_cast<float>(_screenHeight)});
}

Reachability DeviceInfo::InternetReachability() const {
    return _reachability ? *_reachability : ReachabilityOfTheMachine();
}

}
