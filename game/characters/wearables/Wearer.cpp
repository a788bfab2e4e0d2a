#include "game/characters/wearables/Wearer.h"
#include <algorithm>
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/ZDECharacterMannequin.h"

Wearer::Wearer(const Component* part) {
    if (!part) return;
    character = part->Owner().Above<ZDECharacterController>();
    if (!character) mannequin = part->Owner().Above<ZDECharacterMannequin>();
}

std::vector<Ref<ZDSocket>> Wearer::SocketsOfTypes(const std::vector<SensitiveType>& types, Inactive inactive) const {
    auto sockets = (character ? character->Owner() : mannequin->Owner()).AllBelow<ZDSocket>(inactive);
    std::erase_if(sockets,
                  [&](const Ref<ZDSocket>& socket) { return std::ranges::count(types, socket->socketTag) == 0; });
    return sockets;
}

CharacterSocketData& Wearer::Sockets() const { return character ? character->socketData : mannequin->socketData; }
CharacterBodyType Wearer::BodyType() const { return character ? character->bodyType : mannequin->bodyType; }

void Wearer::SortHead(ZDEHat* hat, ZDEMask* mask, ZDEWig* wig) const {
    if (character) character->SortHatMaskAndWig(hat, mask, wig);
    else if (mannequin) mannequin->SortHatAndMask(hat, mask, wig);
}

void Wearer::SortShoesAndGloves() const {
    if (*this) Sockets().SortShoesAndGloves();
}

void Wearer::ShowWig(bool show) const {
    if (*this && Sockets().wig) Sockets().wig->SetActive(show);
}
