#pragma once

#include "engine/values/Math.h"

#include <optional>
#include <string>

namespace Engine {

enum class Reachability { NotReachable, CarrierNetwork, LocalNetwork };

// What the game knows about the device it runs on: Part<DeviceInfo>(). Values are read from the system unless
// they are set; the window sets those of the screen.
class DeviceInfo {
public:
    DeviceInfo();

    // Whether the device is a phone; otherwise it is a PC. On a phone, the mouse acts as a finger.
    bool IsPhone() const { return _isPhone; }

    void SetPhone(bool isPhone) { _isPhone = isPhone; }

    // The size of the screen in pixels.
    int ScreenWidth() const { return _screenWidth; }

    int ScreenHeight() const { return _screenHeight; }

    Vector2 ScreenSize() const { return {_screenWidth, _screenHeight}; }

    void SetScreenSize(int width, int height);

    // Dots per inch, or 0 if unknown.
    float ScreenDensity() const { return _screenDensity; }

    void SetScreenDensity(float density) { _screenDensity = density; }

    // The part of the screen that no notch or rounded corner covers, in pixels from the lower left. The whole
    // screen unless set.
    Rect SafeArea() const;

    void SetSafeArea(std::optional<Rect> area) { _safeArea = area; }

    // The language of the system, as its two-letter code: "en".
    const std::string& SystemLanguage() const { return _systemLanguage; }

    void SetSystemLanguage(std::string code) { _systemLanguage = std::move(code); }

    // The country of the system's language, as its two-letter code: "PT". Empty if it names none.
    const std::string& SystemCountry() const { return _systemCountry; }

    void SetSystemCountry(std::string code) { _systemCountry = std::move(code); }

    // The name of the system, as in "Linux".
    const std::string& SystemName() const { return _systemName; }

    // The version of the system, as in "6.1.0".
    const std::string& SystemVersion() const { return _systemVersion; }

    // The name of the system's time zone, as in "Europe/Lisbon"; empty if unknown.
    const std::string& TimeZone() const { return _timeZone; }

    const std::string& AppVersion() const { return _appVersion; }

    void SetAppVersion(std::string version) { _appVersion = std::move(version); }

    // The main memory in megabytes.
    int SystemMemory() const { return _systemMemory; }

    void SetSystemMemory(int megabytes) { _systemMemory = megabytes; }

    // Whether the screen stays on while there is no input.
    bool KeepsScreenAwake() const { return _keepsScreenAwake; }

    void SetKeepsScreenAwake(bool keepsAwake) { _keepsScreenAwake = keepsAwake; }

    // How the device is connected to the internet at this moment, if at all.
    Reachability InternetReachability() const;

    // Replaces the reachability that is read from the system. Pass none to read it again.
    void SetInternetReachability(std::optional<Reachability> reachability) { _reachability = reachability; }

private:
    bool _isPhone = false;
    int _screenWidth = 1920;
    int _screenHeight = 1080;
    float _screenDensity = 96;
    std::optional<Rect> _safeArea;
    std::string _systemLanguage;
    std::string _systemCountry;
    std::string _systemName;
    std::string _systemVersion;
    std::string _timeZone;
    std::string _appVersion = "1.0.0";
    int _systemMemory = 0;
    bool _keepsScreenAwake = false;
    std::optional<Reachability> _reachability;
};

}
