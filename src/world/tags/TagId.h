/*
 * Names tag ids as constants, so that code which looks up or tests a tag doesn't repeat the text.
 * The text is the id and the constant's name is not, so a constant can be renamed freely, but a
 * changed text no longer refers to the same tag. Being arrays, two constants compared with ==
 * compare addresses; convert one to std::string_view to compare the text.
 */
#pragma once

// The ids of the tags that the code uses.
namespace Quenlow::Zimbary::Gameplay::TagSystem::TagId {

inline constexpr char Music[] = "music";
inline constexpr char SFX[] = "sfx";
inline constexpr char Back[] = "back";
inline constexpr char Beard[] = "beard";
inline constexpr char Body[] = "body";
inline constexpr char Ear[] = "ear";
inline constexpr char Eye[] = "eye";
inline constexpr char Face[] = "face";
inline constexpr char Glove[] = "glove";
inline constexpr char Hair[] = "hair";
inline constexpr char Hat[] = "hat";
inline constexpr char LowerBodyPrimary[] = "lowerbodyprimary";
inline constexpr char LowerBodySecondary[] = "lowerbodysecondary";
inline constexpr char Makeup[] = "makeup";
inline constexpr char Mask[] = "mask";
inline constexpr char Outfit[] = "outfit";
inline constexpr char Shoes[] = "shoes";
inline constexpr char UpperBodyPrimary[] = "upperbodyprimary";
inline constexpr char UpperBodySecondary[] = "upperbodysecondary";
// From here to HardCurrency the ids are written with capitals, unlike those above. Keep the
// spelling as it is.
inline constexpr char AvatarPass[] = "AvatarPass";
inline constexpr char FoundersPass[] = "FoundersPass";
inline constexpr char HousePass[] = "HousePass";
// TagCategory has a Locked too, as it has Default, ShowIfOwned and StorePack. Those are numbers
// and not interchangeable with these ids.
inline constexpr char Locked[] = "Locked";
inline constexpr char MusicPass[] = "MusicPass";
inline constexpr char TerrainPass[] = "TerrainPass";
inline constexpr char VehiclePass[] = "VehiclePass";
inline constexpr char HardCurrency[] = "HardCurrency";
inline constexpr char Dance[] = "dance";
inline constexpr char Pose[] = "pose";
// Capitalized, although its neighbours dance and pose aren't.
inline constexpr char Reaction[] = "Reaction";
inline constexpr char DrinkingCans[] = "drinkingcans";
inline constexpr char EatAndDrink[] = "eatanddrink";
inline constexpr char Leisure[] = "leisure";
inline constexpr char Miscelaneous[] = "miscelaneous";
inline constexpr char Profession[] = "profession";
inline constexpr char ArmorPowerUp[] = "armorpowerup";
// The capital in the name is needed, since default is a keyword in C++, as is new.
inline constexpr char Default[] = "default";
inline constexpr char New[] = "new";
inline constexpr char ShowIfOwned[] = "showifowned";
inline constexpr char Consumable[] = "consumable";
inline constexpr char ShooterOutfit[] = "shooteroutfit";
inline constexpr char Weapon[] = "weapon";
inline constexpr char StorePack[] = "storepack";

}
