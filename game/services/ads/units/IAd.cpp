#include "game/services/ads/units/IAd.h"
#include "engine/scene/tasks/MainThread.h"

void IAd::SetEnabled(bool value) {
    if (_enabled == value) return;
    _enabled = value;
    EnabledStateChanged.Raise(value);
}

void IAd::SetLoadState(AdLoadState value) {
    _loadState = value;
    MainThread::Post([self = weak_from_this()] {
        if (auto ad = self.lock()) ad->LoadStateChanged.Raise(ad->LoadState());
    });
}
