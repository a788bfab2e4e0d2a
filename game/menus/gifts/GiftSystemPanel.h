#pragma once
#include <vector>
#include "game/core/handles/RefCounter.h"
#include "game/core/world/SceneSingleton.h"

class ZDGiftItem;
class ZDInterfaceButton;

/// The gift screen: a few of the hidden gifts in a row of bubbles. The offer stays the same until one is taken.
class GiftSystemPanel : public SceneSingleton<GiftSystemPanel> {
public:
    Ref<SceneObject> UIGiftBlueprint;
    int SizeUI = 300;
    float ShowDelay = 0.5f;
    float ScaleSpeed = 4;  // bubbles a second

    bool ShowGiftScreen(int itemsCount);  // false: it is open already, or no gift is left
    void Hide();
    bool IsVisible() const { return !_elements.empty(); }

    static float OutElastic(float t);

    // The two taps on a bubble.
    void PressedButton(ZDInterfaceButton& button, ZDGiftItem* gift);
    void SecondClick(ZDInterfaceButton& button, ZDGiftItem* gift);

protected:
    void Wake() override;
    void Start() override;
    void OnDestroyed() override;

private:
    int _seed = 0;
    std::vector<Ref<LayoutElement>> _elements;
    std::vector<Ref<Texture>> _textures;
    RefCounter::Handle _visibleHandle, quiet;

    void DrawSeed();
    void SpawnElements(const std::vector<Ref<ZDGiftItem>>& gifts);
    Routine AnimateBubbles();
    Routine YPulse(Ref<Transform> button);

    static void Describe(TypeBuilder<GiftSystemPanel>& type);
    friend TypeAccess;
};

/// Makes way for a popup: fingers let go, other popups close, and so does the shelf.
void ClearScreenForGifts(bool hideShelfAtOnce);
