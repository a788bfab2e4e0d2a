#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

class ZDEFadeObject;
class ZDPhysics;

/// Let go over a baby, it looks used and fades away. It is clean again in saves and when it comes back.
class ZDEDiaper : public ZDInteractive {
public:
    DefaultSocketTags mySocketTag = DefaultSocketTags::CharOutfit;  // the baby's hands count too
    Ref<SpriteRenderer> mySpriteRenderer;                           // none: the first one below
    Ref<Sprite> usedSprite;
    bool disableScriptAfterUse = true;

    void SetDestroyHandler();
    void UpdateSprite(Sprite* sprite);
    void Draggable_OnDestroyEvent(Object* sender);
    void BeforeSaveHandler();

protected:
    void Wake() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDPhysics> physics;
    Ref<ZDSocket> sensed;  // it is held over this one
    Ref<ZDEFadeObject> fadeObject;
    Ref<Sprite> defaultSprite;

    static void Describe(TypeBuilder<ZDEDiaper>& type);
    friend TypeAccess;
};
