#include "localserver/Profiles.h"

#include "localserver/PrivateFile.h"

#include <fmt/format.h>
#include <fstream>
#include <google/protobuf/util/json_util.h>
#include <nlohmann/json.hpp>

namespace LocalServer {

using Json = nlohmann::json;

namespace {

Json ToJson(const Profile& profile) {
    Json json = {{"role", profile.Role}, {"roleNickname", profile.RoleNickname}, {"items", profile.Items},
        {"gems", profile.Gems}, {"coins", profile.Coins}, {"hasAgreed", profile.HasAgreed},
        {"friends", profile.Friends}};
    if (profile.Public) {
        std::string text;
        (void)google::protobuf::util::MessageToJsonString(*profile.Public, &text);
        json["public"] = Json::parse(text);
    }
    return json;
}

Profile FromJson(const Json& json) {
    Profile profile;
    if (json.contains("public"))
        (void)google::protobuf::util::JsonStringToMessage(
            json.at("public").dump(), &profile.Public.emplace());
    json.at("role").get_to(profile.Role);
    json.at("roleNickname").get_to(profile.RoleNickname);
    json.at("items").get_to(profile.Items);
    json.at("gems").get_to(profile.Gems);
    json.at("coins").get_to(profile.Coins);
    json.at("hasAgreed").get_to(profile.HasAgreed);
    json.at("friends").get_to(profile.Friends);
    return profile;
}

}

Profiles::Profiles(std::filesystem::path file)
    : _file(std::move(file)) {
    if (!std::filesystem::exists(_file))
        return;
    std::ifstream stream(_file);
    const Json content = Json::parse(stream);
    for (const auto& [userId, profile] : content.items())
        _profiles[userId] = FromJson(profile);
}

void Profiles::Save() {
    if (_file.empty() || !std::exchange(_mayHaveChanged, false))
        return;
    Json json = Json::object();
    for (const auto& [userId, profile] : _profiles)
        json[userId] = ToJson(profile);
    const std::string content = json.dump(1, ' ', false, Json::error_handler_t::replace);
    if (content == _saved)
        return;
    _saved = content;
    try {
        WritePrivateFile(_file, content);
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
    }
}

Protocol::Money MoneyOf(int gems, int coins) {
    Protocol::Money money;
    const auto add = [&](Protocol::Currency currency, int amount) {
        Protocol::CurrencyEntry& entry = *money.add_values();
        entry.set_key(currency);
        entry.set_value(amount);
    };
    add(Protocol::HardCurrency, gems);
    add(Protocol::SoftCurrency, coins);
    return money;
}

Protocol::Inventory Profile::Inventory() const {
    Protocol::Inventory inventory;
    *inventory.mutable_wallet() = MoneyOf(Gems, Coins);
    for (const auto& [item, quantity] : Items) {
        auto& entry = *inventory.add_itemidtoquantity();
        entry.set_key(item);
        entry.set_value(quantity);
    }
    return inventory;
}

std::string Profiles::FindByName(const std::string& hashedName) const {
    for (const auto& [userId, profile] : _profiles) {
        if (profile.Public && profile.Public->nickname() == hashedName)
            return userId;
    }
    return "";
}

std::string Profiles::FreeHash(const std::string& nickname) const {
    for (int hash = 1;; ++hash) {
        const std::string text = fmt::format("{:03}", hash);
        if (FindByName(nickname + "#" + text).empty())
            return text;
    }
}

}
