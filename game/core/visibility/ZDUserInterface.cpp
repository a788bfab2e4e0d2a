#include "game/core/visibility/ZDUserInterface.h"
#include "engine/core/TypeBuilder.h"

std::vector<Ref<ZDUserInterface>> ZDUserInterface::interfaces;

void ZDUserInterface::Wake() { interfaces.push_back(this); }

void ZDUserInterface::OnDestroyed() {
    std::erase_if(interfaces, [this](const Ref<ZDUserInterface>& each) { return !each || each.Get() == this; });
}

void ZDUserInterface::Describe(TypeBuilder<ZDUserInterface>& type) {
    type.Name("Game", "ZDUserInterface");
    type.Base<ZDBehaviour>();
    type.NeverSaved();
}
template struct Registered<ZDUserInterface>;
