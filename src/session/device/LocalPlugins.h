#pragma once

namespace Quenlow::Zimbary::Plugins {

// Plays the maker's plug-ins on a machine that has none: they tell about this machine, and what is handed to
// the analytics goes to "events.log" in the data folder.
void RegisterLocalPlugins();

}
