#include "game/promotion/placements/BannerHandlerBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/handles/ScriptableHandle.h"

void BannerHandlerBehaviour::FollowCounters() {
    _hideHandle->Counter().CountChanged.Add(this, &BannerHandlerBehaviour::CountChanged);
    _showHandle->Counter().CountChanged.Add(this, &BannerHandlerBehaviour::CountChanged);
    CountChanged(nullptr, 0);
}

void BannerHandlerBehaviour::CountChanged(RefCounter*, uint32_t) {
    if (bannerSystem)
        bannerSystem->SetShow(_showHandle->Counter().RefCount() > 0 && _hideHandle->Counter().RefCount() == 0);
}

void BannerHandlerBehaviour::Describe(TypeBuilder<BannerHandlerBehaviour>& type) {
    type.Name("Game", "BannerHandlerBehaviour");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_hideHandle", &BannerHandlerBehaviour::_hideHandle);
    type.Field("_showHandle", &BannerHandlerBehaviour::_showHandle);
}
template struct Registered<BannerHandlerBehaviour>;
