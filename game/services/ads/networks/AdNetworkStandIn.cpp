#include "game/services/ads/networks/AdNetworkStandIn.h"
#include <stdexcept>
#include <utility>
#include "engine/device/Device.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "game/services/ads/networks/AdScreen.h"
#include "game/services/ads/networks/AdStandInScript.h"

std::shared_ptr<IAdNetwork> AdNetworkStandIn::Open(const std::string& scriptName) {
    auto network = std::make_shared<AdNetworkStandIn>();
    network->script = Assets::Load<AdStandInScript>(scriptName);
    if (!network->script) throw std::runtime_error("There is no ad stand-in called " + scriptName);
    return network;
}

void AdNetworkStandIn::Start() {
    isStarted = script->starts;
    if (isStarted && LoadsByItself(AdKind::Rewarded)) Load(AdKind::Rewarded);
}

const std::string& AdNetworkStandIn::Behaviour(AdKind kind) const {
    if (kind == AdKind::Rewarded) return script->rewarded;
    return kind == AdKind::Banner ? script->banner : script->interstitial;
}

bool AdNetworkStandIn::LoadsByItself(AdKind kind) const {
    return kind == AdKind::Rewarded && script->loadsFilmsByItself;
}

void AdNetworkStandIn::Tell(AdKind kind, AdOutcome outcome) {
    if (auto listener = listeners[kind]) listener(outcome);
}

Task<> AdNetworkStandIn::Answer(Self self, AdKind kind) {
    do co_await Seconds(self->script->after);
    while (self->script && self->LoadsByItself(kind) && Device::Current().network == "none");
    if (!self->script) co_return;

    const std::string& behaviour = self->Behaviour(kind);
    if (behaviour == "fails" || Device::Current().network == "none") self->Tell(kind, AdOutcome::FailedToLoad);
    else if (behaviour == "empty") self->Tell(kind, AdOutcome::Empty);
    else if (behaviour != "silent") {
        self->ready.insert(kind);
        self->Tell(kind, AdOutcome::Loaded);
    }
}

void AdNetworkStandIn::Show(AdKind kind) {
    if (screens[kind]) return;
    if (!IsReady(kind) || Behaviour(kind) == "failsToShow") {
        ready.erase(kind);
        return Tell(kind, AdOutcome::FailedToShow);
    }
    SceneObject& picture = Copy(*Assets::Load<SceneObject>(kind == AdKind::Banner ? "AdBanner" : "AdFilm"));
    Scenes::Preserve(picture);
    screens[kind] = picture.Get<AdScreen>();
    screens[kind]->caption->text = script->caption;
    Tell(kind, AdOutcome::Shown);
    if (kind != AdKind::Banner) RunFilm(shared_from_this(), kind);
}

void AdNetworkStandIn::Hide(AdKind kind) {
    if (Ref<AdScreen> screen = std::exchange(screens[kind], {})) Destroy(&screen->Owner());
}

Task<> AdNetworkStandIn::RunFilm(Self self, AdKind kind) {
    self->ready.erase(kind);
    Ref<AdScreen> screen = self->screens[kind];
    const int length = std::max(1, Clock::Frames(self->script->filmSeconds));
    const bool ends = self->Behaviour(kind) != "neverEnds";
    bool hasEnded = false;
    for (int frame = 0; screen && !screen->wasClosed && !hasEnded; ++frame) {
        screen->ShowMoment(std::min(1.f, float(frame) / float(length)));
        co_await NextFrame();
        hasEnded = ends && frame >= length;
    }
    self->Hide(kind);
    if (hasEnded && kind == AdKind::Rewarded) self->Tell(kind, AdOutcome::Ended);
    self->Tell(kind, AdOutcome::Closed);
    if (self->script && self->LoadsByItself(kind)) {
        self->Tell(kind, AdOutcome::Empty);
        self->Load(kind);
    }
}
