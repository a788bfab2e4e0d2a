#pragma once
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// What a stand-in network shows as its ad: a banner, or a little film that covers the game.
class AdScreen : public Component {
public:
    Ref<Label> caption;
    Ref<UIRectangle> strip;  // of a banner, at the top of the screen
    Ref<UIRectangle> progressBar;
    Ref<SceneObject> closeButton;
    std::vector<Ref<UIRectangle>> floaters;  // they drift across the picture while the film runs
    bool wasClosed = false;

    void AllowClosing(bool byButton, bool byBackKey);
    void Close() { wasClosed = true; }
    void Back() { wasClosed |= closesByBackKey; }
    void MoveToBottom();
    void ShowMoment(float progress);  // from 0 to 1

private:
    bool closesByBackKey = true;

    static void Describe(TypeBuilder<AdScreen>& type);
    friend TypeAccess;
};
