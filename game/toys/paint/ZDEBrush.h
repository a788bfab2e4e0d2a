#pragma once
#include "engine/core/math/Color.h"
#include "engine/physics/LayerMask.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/Lingering.h"

class ZDEBrushColor;

/// A brush for face paint. It takes the colour of the pot that its tip rests on, and gives it to the makeup of a doll
/// to whose face it is held.
class ZDEBrush : public ZDInteractive {
public:
    LayerMask rayCastFilter;        // where the tip looks for sockets
    Vec2 offset;                    // of the tip
    Color chosenColor{0, 0, 0, 1};  // all zero: a clean brush
    ZDSocketTag colorsSocketTag, eyeSocketTag;
    Ref<SpriteRenderer> brushHead;
    Ref<AudioClip> getColor, addColor;

    void GetColor();
    void Zdo_OnDestroyEvent(Object* sender);

protected:
    void Start() override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDSocket> foundSocket, lastFoundSocket;  // the last one under the tip, now and a frame ago
    Vec2 lastMousePos;
    Kit::Lingering lingering;
    bool hasBeenCalled = false;  // it has dipped since the finger came to rest

    void TintHead();
    Ref<ZDEBrushColor> NewColor() const;  // of the pot that the tip rests on, unless the brush has it already

    static void Describe(TypeBuilder<ZDEBrush>& type);
    friend TypeAccess;
};
