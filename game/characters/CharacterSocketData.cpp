#include "game/characters/CharacterSocketData.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/order/SortingGroup.h"
#include "game/characters/poses/Pose.h"
#include "game/characters/wearables/Wearer.h"
#include "game/characters/wearables/ZDEClothing.h"
#include "game/characters/wearables/ZDEGloves.h"
#include "game/characters/wearables/ZDEHat.h"
#include "game/characters/wearables/ZDEMask.h"
#include "game/characters/wearables/ZDEShoes.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"

void CharacterSocketData::SortHead(const ZDEHat* wornHat, const ZDEMask* wornMask) {
    if (hat) hat->SetSortingOrder(wornHat && wornHat->forceMaskBack ? 700 : 500);
    if (mask) mask->SetSortingOrder(wornMask && wornMask->maskInFront ? 600 : 400);
    if (mouth) mouth->SetActive(!(wornMask && wornMask->blockMouth));
}

int CharacterSocketData::OrderOfShoes(const ZDEClothing& clothing, const ZDEShoes* shoe) {
    return clothing.forceShoesBack || (shoe && shoe->behindClothing) ? BehindOutfitOrder : ShoeOrder;
}

int CharacterSocketData::OrderOfGlove(const ZDEClothing& clothing, const ZDEGloves* glove, int inFront) {
    return clothing.forceGlovesBack || (glove && glove->behindClothing) ? BehindOutfitOrder : inFront;
}

void CharacterSocketData::SortShoesAndGloves(ZDEClothing* clothing, ZDEShoes* shoe, ZDEGloves* gloveL,
                                             ZDEGloves* gloveR) {
    clothing = GivenOrWorn(clothing, outfit);
    if (!clothing) return;
    shoe = GivenOrWorn(shoe, shoes);
    if (shoes) shoes->SortingGroup().SetEnabled(false);  // so that the pair itself sorts against the outfit
    if (shoe) ZDUtilities::QuickSort(&shoe->Draggable()->SortingGroup(), OrderOfShoes(*clothing, shoe));
    if (gloveRight) gloveRight->SetSortingOrder(OrderOfGlove(*clothing, GivenOrWorn(gloveR, gloveRight), GloveOrder));
    if (gloveLeft) gloveLeft->SetSortingOrder(OrderOfGlove(*clothing, GivenOrWorn(gloveL, gloveLeft), GloveOrder));
}

void CharacterSocketData::Describe(TypeBuilder<CharacterSocketData>& type) {
    using Self = CharacterSocketData;
    type.Name("Game", "Zandrel.Extensions.ZDECharacterController+CharacterSocketData");
    type.Field("leftHand", &Self::leftHand).Mark(PostitionSaveAttribute);
    type.Field("rightHand", &Self::rightHand).Mark(PostitionSaveAttribute);
    type.Field("hat", &Self::hat).Mark(PostitionSaveAttribute);
    type.Field("mouth", &Self::mouth).Mark(PostitionSaveAttribute);
    type.Field("shoes", &Self::shoes).Mark(PostitionSaveAttribute);
    type.Field("outfit", &Self::outfit).Mark(PostitionSaveAttribute);
    type.Field("wig", &Self::wig).Mark(PostitionSaveAttribute);
    type.Field("neck", &Self::neck).Mark(PostitionSaveAttribute);
    type.Field("mask", &Self::mask).Mark(PostitionSaveAttribute);
    type.Field("glasses", &Self::glasses).Mark(PostitionSaveAttribute);
    type.Field("accesory", &Self::accesory).Mark(PostitionSaveAttribute);
    type.Field("gloveLeft", &Self::gloveLeft).Mark(PostitionSaveAttribute);
    type.Field("gloveRight", &Self::gloveRight).Mark(PostitionSaveAttribute);
}
template struct Registered<CharacterSocketData>;
