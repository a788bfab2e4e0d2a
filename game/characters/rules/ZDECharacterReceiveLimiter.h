#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/SensitiveType.h"

/// Keeps a thing to the sockets of dolls and mannequins, and out of one of them while certain others are taken.
/// A doll that receives it anywhere drops what those others hold.
class ZDECharacterReceiveLimiter : public ZDBehaviour {
public:
    std::vector<SensitiveType> checkSocketTags;
    SensitiveType targetSocketTag;

    bool Ignore(ZDSocket* socket);  // true refuses it
    void Discard(Object* sender, ZDSocket* socket);

protected:
    void Wake() override;

private:
    Ref<ZDDraggableObject> draggable;

    static void Describe(TypeBuilder<ZDECharacterReceiveLimiter>& type);
    friend TypeAccess;
};
