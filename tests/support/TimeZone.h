#pragma once

#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

// Sets the machine's time zone while this object lives. The zone is written as in the variable TZ.
class TimeZone {
public:
    explicit TimeZone(const char* zone) {
        if (const char* const before = std::getenv("TZ"))
            _before = before;
        Set(zone);
    }

    ~TimeZone() { Set(_before ? _before->c_str() : nullptr); }

    TimeZone(const TimeZone&) = delete;
    TimeZone& operator=(const TimeZone&) = delete;

private:
    static void Set(const char* zone) {
        zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
        tzset();
    }

    std::optional<std::string> _before;
};
