#pragma once

#include "content/building/Site.h"

// Models of furniture, plants and other things in houses and gardens. Each is added at its site: the site is
// the middle of its base, and its front faces -z. Things that hang on a wall touch it at their site. `number`
// varies the shape and the colours of a plant.
namespace Content {

// Height of a seat's cushion above the floor.
inline constexpr float CushionHeight = 0.5f;

namespace Tone {
inline constexpr Engine::Color32 Oak(202, 158, 114);
inline constexpr Engine::Color32 Walnut(126, 88, 64);
inline constexpr Engine::Color32 Linen(238, 228, 208);
inline constexpr Engine::Color32 Sage(148, 176, 146);
inline constexpr Engine::Color32 Terracotta(208, 118, 88);
inline constexpr Engine::Color32 Mustard(230, 182, 92);
inline constexpr Engine::Color32 Dusk(104, 134, 158);
inline constexpr Engine::Color32 Rose(222, 156, 148);
inline constexpr Engine::Color32 Coal(62, 56, 62);
}

void AddBed(const Site& site, const Engine::Color32& blanket);
void AddSofa(const Site& site, const Engine::Color32& color, float width);
void AddChair(const Site& site, const Engine::Color32& color);
void AddTable(const Site& site, const Engine::Vector2& size, float height = 0.74f);
void AddRoundTable(const Site& site, float radius, float height = 0.74f);
void AddChest(const Site& site, const Engine::Color32& color, float width, float height = 0.8f);
void AddBookcase(const Site& place, float width, float height);
void AddKitchen(const Site& site, const Engine::Color32& color, float width);
void AddRug(const Site& site, const Engine::Color32& color, const Engine::Vector2& size);
void AddRoundRug(const Site& site, const Engine::Color32& color, float radius);
void AddFloorLamp(const Site& site, const Engine::Color32& shade);
// A lamp that hangs from the site, as low as `length`.
void AddPendant(const Site& place, const Engine::Color32& shade, float length);
void AddHouseplant(const Site& site, float height);
void AddFireplace(const Site& site, float height);
void AddPicture(const Site& place, const Engine::Color32& color, const Engine::Vector2& size);

// --- Outdoors ---

void AddTree(const Site& site, float size, int number = 0);
void AddPoplar(const Site& site, float height, int number = 0);
void AddPalm(const Site& site, float height, int number = 0);
void AddBush(const Site& site, float size, int number = 0);
// A hedge from the site along +x.
void AddHedge(const Site& site, float length, float height = 0.6f);
// A flower bed from the site along +x.
void AddFlowerBed(const Site& site, float length, int number = 0);
void AddPot(const Site& site, const Engine::Color32& color, float size = 1);
void AddLounger(const Site& site, const Engine::Color32& color);
void AddStreetLamp(const Site& site);
void AddGardenBench(const Site& site, const Engine::Color32& color, float width);

}
