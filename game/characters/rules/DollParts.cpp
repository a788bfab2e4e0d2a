#include "game/characters/rules/DollParts.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/sockets/ZDSocket.h"

void DollParts::Show(ZDECharacterController& doll, int32_t flags, bool show,
                     const std::function<void(ZDSocket&)>& showHide) {
    auto apply = [&](Flag part, ZDSocket* socket) {
        if (socket && (flags & part)) showHide(*socket);
    };
    const CharacterSocketData& body = doll.socketData;
    apply(Gloves, body.gloveLeft);
    apply(Gloves, body.gloveRight);
    if (flags & Hair) show ? doll.visualData.NormalHair() : doll.visualData.SafeHair(true);
    apply(Wig, body.wig);
    apply(Hat, body.hat);
    apply(Items, body.leftHand);
    apply(Items, body.rightHand);
    apply(Accessory, body.accesory);
    apply(Glasses, body.glasses);
    apply(Mask, body.mask);
    // Or full hair and wig would stick out through a hat.
    if (show && (flags & (Hair | Wig))) doll.SortHatMaskAndWig(nullptr, nullptr, nullptr);
}
