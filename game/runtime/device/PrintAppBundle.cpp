#include "game/runtime/device/PrintAppBundle.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"

void PrintAppBundle::Start() { Log::Info("Application Identifier: " + Device::Current().app, this); }
void PrintAppBundle::Describe(TypeBuilder<PrintAppBundle>& type) {
    type.Name("Game", "PrintAppBundle");
    type.Base<Component>();
}
template struct Registered<PrintAppBundle>;
