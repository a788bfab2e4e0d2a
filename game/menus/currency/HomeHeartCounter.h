#pragma once
#include "game/core/objects/ZDBehaviour.h"

class CurrencyType;
struct RoomInformations;
class ZDGiftItem;

/// Shows how many hearts there are, everywhere but in the start room. It also takes the gift button away when no
/// gift is left.
class HomeHeartCounter : public ZDBehaviour {
public:
    Ref<CurrencyType> homeHeart;
    Ref<Label> text;
    Ref<SceneObject> UIElement, GiftBoxUI;

protected:
    void Start() override;

private:
    void ShowAmount(CurrencyType* currency, int amount);
    void RoomChanged(RoomInformations* room);
    void HideEmptyGiftBox(ZDGiftItem* given = nullptr);
    void CloseRow();

    static void Describe(TypeBuilder<HomeHeartCounter>& type);
    friend TypeAccess;
};
