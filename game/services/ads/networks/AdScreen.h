#pragma once
#include <vector>
#include "engine/scene/Component.h"
#include "engine/ui/fwd.h"
#include "game/core/Engine.h"

/// What a stand-in network shows as its ad: a banner, or a little film that covers the game.
class AdScreen : public Component {
public:
    Ref<Label> caption;
    Ref<UIRectangle> progressBar;
    std::vector<Ref<UIRectangle>> floaters;  // they drift across the picture while the film runs
    bool wasClosed = false;

    void Close() { wasClosed = true; }
    void ShowMoment(float progress);  // from 0 to 1

private:
    static void Describe(TypeBuilder<AdScreen>& type);
    friend TypeAccess;
};
