#pragma once
#include "game/characters/wearables/ZDEClothItem.h"

/// Something for the neck: a scarf, a necklace, a bow tie.
class ZDENeck : public ZDEClothItem {
public:
    using NeckState = Looks;

    static constexpr std::string_view charSocket = "Default\\CharNeck";

    NeckState hatStates;
    bool singleState = false;  // `normal` serves for every look

    void SetFolded();
    void SetHanged();
    void SetBase();
    void ChangeState();  // to the look of `dragState`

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

    static void Describe(TypeBuilder<ZDENeck>& type);
    friend TypeAccess;
};
