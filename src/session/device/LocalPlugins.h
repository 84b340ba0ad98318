#pragma once

namespace Quenlow::Zimbary::Plugins {

// Registers replacements for the platform's plug-ins on a machine without them. They describe this machine,
// and write analytics events to "events.log" in the data folder.
void RegisterLocalPlugins();

}
