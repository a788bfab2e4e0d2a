#include "game/services/ads/networks/AdNetworkStandIn.h"
#include <algorithm>
#include <utility>
#include "engine/core/Clock.h"
#include "engine/device/App.h"
#include "engine/device/Fingers.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/Steps.h"
#include "engine/scene/tasks/Workers.h"
#include "engine/ui/Label.h"
#include "game/services/ads/networks/AdScreen.h"

namespace {
constexpr int FailureCode = 508;
constexpr float SecondsBetweenOwnLoads = 30;

std::string NameOfKind(AdKind kind) {
    return kind == AdKind::Rewarded ? "rewarded" : kind == AdKind::Banner ? "banner" : "interstitial";
}
}

void AdNetworkStandIn::Start() {
    isStarted = Script().starts;
    if (Mediates()) Load(AdKind::Rewarded, 0);
}

const std::string& AdNetworkStandIn::Behaviour(AdKind kind) const {
    if (kind == AdKind::Rewarded) return Script().rewarded;
    return kind == AdKind::Banner ? Script().banner : Script().interstitial;
}

bool AdNetworkStandIn::Allows(AdKind kind, const std::string& button) const {
    auto setting = settings.find(NameOfKind(kind) + "." + button);
    return setting == settings.end() || setting->second != "false";
}

void AdNetworkStandIn::Tell(AdKind kind, AdOutcome outcome) {
    AdAnswer answer{kind, outcome, slots[kind].placement, name + " stand-in"};
    if (outcome == AdOutcome::FailedToLoad || outcome == AdOutcome::Empty) answer.code = FailureCode;
    if (outcome == AdOutcome::Impression) answer.impression = {name, NameOfKind(kind), "stand-in", std::nullopt};
    auto deliver = [listeners = listeners, answer] {
        for (const Listener& listener : listeners) listener(answer);
    };
    if (Script().thread == "worker") Workers::Run(deliver);
    else deliver();
}

// ---- loading

void AdNetworkStandIn::Load(AdKind kind, int placement) {
    slots[kind].placement = placement;
    if (!isStarted || Script().after < 0 || slots[kind].isLoading) return;
    slots[kind].isLoading = true;
    AnswerLoad(shared_from_this(), kind);
}

void AdNetworkStandIn::Fill(AdKind kind) {
    slots[kind].isReady = true;
    Tell(kind, AdOutcome::Loaded);
}

Task<> AdNetworkStandIn::AnswerLoad(Self self, AdKind kind) {
    co_await Seconds(self->Script().after);
    self->slots[kind].isLoading = false;
    const bool fails = self->Behaviour(kind) == "fails" || Device::Current().network == "none";
    if (!fails && self->Behaviour(kind) != "empty") co_return self->Fill(kind);

    self->Tell(kind, fails ? AdOutcome::FailedToLoad : AdOutcome::Empty);
    if (kind != AdKind::Rewarded || !self->Mediates()) co_return;
    co_await Seconds(SecondsBetweenOwnLoads);
    self->Load(kind, 0);
}

// ---- showing

void AdNetworkStandIn::Show(AdKind kind) {
    Slot& slot = slots[kind];
    if (slot.screen) return;
    if (!slot.isReady || Behaviour(kind) == "failsToShow") {
        slot.isReady = false;
        Tell(kind, AdOutcome::FailedToShow);
        if (kind == AdKind::Rewarded && Mediates()) Load(kind, 0);
        return;
    }
    Open(kind);
    if (kind != AdKind::Banner) RunFilm(shared_from_this(), kind);
    if (kind == AdKind::Banner || Behaviour(kind) != "outOfOrder") Tell(kind, AdOutcome::Shown);
    if (kind == AdKind::Rewarded && part == &DeviceAds::direct) Tell(kind, AdOutcome::VideoStarted);
    if (Mediates()) Tell(kind, AdOutcome::Impression);
}

void AdNetworkStandIn::Open(AdKind kind) {
    SceneObject& picture = Copy(*Assets::Load<SceneObject>(kind == AdKind::Banner ? "AdBanner" : "AdFilm"));
    Scenes::Preserve(picture);
    AdScreen& screen = *picture.Get<AdScreen>();
    slots[kind].screen = &screen;
    if (App::isDevelopment) screen.caption->text = name;  // for testers
    if (kind != AdKind::Banner) screen.AllowClosing(Allows(kind, "closeButton"), Allows(kind, "backButton"));
    else if (settings["banner.position"].starts_with("bottom")) screen.MoveToBottom();
}

void AdNetworkStandIn::Hide(AdKind kind) {
    if (Ref<AdScreen> screen = std::exchange(slots[kind].screen, {})) Destroy(&screen->Owner());
}

// A phone tells the game that it is in the background for as long as an ad covers it, although the frames go on.
Task<> AdNetworkStandIn::RunFilm(Self self, AdKind kind) {
    self->slots[kind].isReady = false;
    const Ref<AdScreen> screen = self->slots[kind].screen;
    co_await NextFrame();
    Steps::Focus(false);
    Steps::Pause(true);
    Fingers::CancelAll();

    const int length = Clock::Frames(self->Script().filmSeconds);
    const bool hangs = self->Behaviour(kind) == "neverEnds";
    int frame = 0;
    for (; screen && (hangs || (frame < length && !screen->wasClosed)); ++frame) {
        screen->ShowMoment(std::min(1.f, float(frame) / float(length)));
        co_await NextFrame();
    }
    if (screen) self->Hide(kind);
    if (App::IsQuitting()) co_return;
    Steps::Pause(false);
    Steps::Focus(true);
    ReportEnd(self, kind, frame >= length && !hangs);
}

Task<> AdNetworkStandIn::ReportEnd(Self self, AdKind kind, bool wasWatched) {
    const std::string behaviour = self->Behaviour(kind);
    const bool earns = wasWatched && kind == AdKind::Rewarded;
    if (behaviour == "outOfOrder") {
        self->Tell(kind, AdOutcome::Closed);
        self->Tell(kind, AdOutcome::Shown);
        co_await Seconds(1);
        if (earns) self->Tell(kind, AdOutcome::Ended);
    } else if (behaviour != "neverTells" && behaviour != "neverEnds") {
        if (earns) self->Tell(kind, AdOutcome::Ended);
        self->Tell(kind, AdOutcome::Closed);
    }

    if (behaviour == "readyAgain") {
        self->Fill(kind);
    } else if (kind == AdKind::Rewarded && self->Mediates()) {
        self->Tell(kind, AdOutcome::Empty);
        self->Load(kind, 0);
    }
}
