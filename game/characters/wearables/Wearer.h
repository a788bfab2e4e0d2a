#pragma once
#include "game/characters/CharacterTypes.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

struct CharacterSocketData;
class ZDECharacterController;
class ZDECharacterMannequin;
class ZDEHat;
class ZDEMask;
class ZDEWig;

/// The doll or else the mannequin that a socket, or anything in it, belongs to. It may be neither.
struct Wearer {
    Ref<ZDECharacterController> character;
    Ref<ZDECharacterMannequin> mannequin;

    explicit Wearer(const Component* part);
    explicit operator bool() const { return character || mannequin; }

    // Only for a part that somebody wears.
    std::vector<Ref<ZDSocket>> SocketsOfTypes(const std::vector<SensitiveType>& types, Inactive inactive) const;
    CharacterSocketData& Sockets() const;
    CharacterBodyType BodyType() const;

    void SortHead(ZDEHat* hat, ZDEMask* mask, ZDEWig* wig) const;  // what is not given: the one it wears
    void SortShoesAndGloves() const;                               // for what it wears
    void ShowWig(bool show) const;
};

/// The wearable of that class in a socket of the body; none when either is missing.
template <class T> Ref<T> WornIn(const ZDSocket* socket) {
    Ref<ZDDraggableObject> item = socket ? socket->FirstChild() : nullptr;
    return item ? item->Owner().template Below<T>(Inactive::Include) : nullptr;
}
template <class T> T* GivenOrWorn(T* given, const ZDSocket* socket) { return given ? given : WornIn<T>(socket).Get(); }
