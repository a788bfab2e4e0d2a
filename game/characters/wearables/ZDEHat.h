#pragma once
#include "game/characters/wearables/HairEffect.h"
#include "game/characters/wearables/ZDEClothItem.h"

/// A hat. It decides which hair shows under it, already while it is only held over the head.
class ZDEHat : public ZDEClothItem {
public:
    using HatEffect = HairEffect;
    using HatState = Looks;

    static constexpr std::string_view charSocket = "Default\\CharHat";

    HatState hatStates;  // a missing picture falls back to `normal`, and that to the one it starts with
    HatEffect effect{};
    bool forceMaskBack = false;  // is drawn over any mask
    bool discardWhenSleeping = true;

    void ChangeState(BaseClothState state, bool changeDragCollider);
    void ActAsPreview(ZDSocket* socket, bool active) override;
    // Has the wearer sort its head: with `preview` as if it wore this hat.
    void ShowHideHeadStuff(ZDSocket* socket, bool preview);
    // For designers: shows the wig for a preview, hides it otherwise, and has the head sorted. `show` has no effect.
    void ShowHideHeadStuff(ZDBehaviour* dollOrMannequin, bool show, bool preview);

protected:
    void Wake() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    void PutOnSleeper(Vec2 finger);

    static void Describe(TypeBuilder<ZDEHat>& type);
    friend TypeAccess;
};
