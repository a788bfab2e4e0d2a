#pragma once
#include "game/characters/wearables/ZDEClothItem.h"

/// Glasses. They look the same wherever they are.
class ZDEGlasses : public ZDEClothItem {
public:
    static constexpr std::string_view charSocket = "Default\\CharGlasses";

    Ref<Sprite> normal;  // none: the picture it starts with

protected:
    void Wake() override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    static void Describe(TypeBuilder<ZDEGlasses>& type);
    friend TypeAccess;
};
