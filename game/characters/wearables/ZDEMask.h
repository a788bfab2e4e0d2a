#pragma once
#include <string>
#include "game/characters/wearables/ZDEClothItem.h"

/// A mask. It may cover the mouth so that no food gets in, push glasses off, and hide hair and wig.
class ZDEMask : public ZDEClothItem {
public:
    using MaskState = Looks;

    bool blockMouth = false;
    MaskState maskStates;
    bool maskInFront = false;  // of the hat
    bool singleState = false;  // `normal` serves for every look
    bool keepHairAndWig = true;
    bool discardGlasses = true;
    bool disabledGlassesSocket = false;  // by this mask, which so has to switch it on again
    std::string charSocket = "Default\\CharMask";

    void SetFolded();
    void SetHanged();
    void SetBase();
    void ChangeState();  // to the look of `dragState`
    // Has the wearer sort its head: with `preview` as if it wore this mask.
    void ShowHideHeadStuff(ZDSocket* socket, bool preview);
    // For designers: shows the wig for a preview, hides it otherwise, and has the head sorted. `show` has no effect.
    void ShowHideHeadStuff(ZDBehaviour* dollOrMannequin, bool show, bool preview);

protected:
    void Wake() override;
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    void Show(BaseClothState look);

    static void Describe(TypeBuilder<ZDEMask>& type);
    friend TypeAccess;
};
