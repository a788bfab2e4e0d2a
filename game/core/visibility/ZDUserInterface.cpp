#include "game/core/visibility/ZDUserInterface.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TouchReceiver.h"

std::vector<Ref<ZDUserInterface>> ZDUserInterface::interfaces;

void ZDUserInterface::Wake() { interfaces.push_back(this); }

void ZDUserInterface::OnDestroyed() {
    std::erase_if(interfaces, [this](const Ref<ZDUserInterface>& each) { return !each || each.Get() == this; });
}

bool ZDUserInterface::IsShown() const {
    Ref<Canvas> canvas = Owner().Get<Canvas>();
    return canvas ? canvas->IsEnabled() : Active();
}

void ZDUserInterface::Show(bool shown) {
    Ref<Canvas> canvas = Owner().Get<Canvas>();
    if (!canvas) return SetActive(shown);
    canvas->SetEnabled(shown);
    if (Ref<TouchReceiver> receiver = Owner().Get<TouchReceiver>())
        receiver->SetEnabled(shown);  // or hidden buttons would take the taps
}

void ZDUserInterface::HideAll(std::vector<Ref<ZDUserInterface>>& hidden, const ZDUserInterface* except) {
    for (const Ref<ZDUserInterface>& each : std::vector(interfaces)) {
        if (!each || each.Get() == except || !each->IsShown()) continue;
        each->Show(false);
        hidden.push_back(each);
    }
}

void ZDUserInterface::ShowAgain(std::vector<Ref<ZDUserInterface>>& hidden) {
    for (const Ref<ZDUserInterface>& each : std::exchange(hidden, {}))
        if (each) each->Show(true);
}

void ZDUserInterface::Describe(TypeBuilder<ZDUserInterface>& type) {
    type.Name("Game", "ZDUserInterface");
    type.Base<ZDBehaviour>();
    type.NeverSaved();
}
template struct Registered<ZDUserInterface>;
