#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;

/// A flame that a tap lights and puts out. It goes out when its thing leaves play.
class ZDECandle : public ZDBehaviour {
public:
    Ref<SpriteRenderer> candleSprite;  // the flame
    Ref<ZDClickableObject> candleClick;
    bool animated = false;  // flickers
    Ref<AudioClip> onSound, offSound;
    float animSpeed = 0.5f, lightUpSpeed = 6;  // heights of the flame a second
    bool isLit = false;

    void HandleClick(Object* sender, Vec2 position);
    void CandleLight(bool start, bool sound);  // shows `isLit`; at the start the flame is as it was left
    void SetOnDestroyEvent(bool value);
    void Draggable_OnDestroyEvent(Object* sender);

protected:
    void Start() override;
    void OnEnabled() override;

private:
    void SetFlameHeight(float height);
    void FinishGrowing();
    Routine LitCandle();
    Routine AnimateCandle();

    static void Describe(TypeBuilder<ZDECandle>& type);
    friend TypeAccess;
};
