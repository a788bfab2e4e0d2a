#include "game/services/ads/units/IAd.h"
#include "engine/scene/tasks/MainThread.h"

void IAd::SetEnabled(bool value) {
    if (enabled == value) return;
    enabled = value;
    EnabledStateChanged.Raise(value);
}

void IAd::SetLoadState(AdLoadState value) {
    loadState = value;
    MainThread::Post([self = weak_from_this()] {
        if (auto ad = self.lock()) ad->LoadStateChanged.Raise(ad->LoadState());
    });
}
