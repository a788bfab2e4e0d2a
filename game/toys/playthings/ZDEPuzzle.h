#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

/// A piece of a puzzle. The board takes it only near its own place; let go anywhere else, it returns to its box.
class ZDEPuzzle : public ZDInteractive {
public:
    Ref<ZDSocket> puzzleBoxSocket;
    ZDSocketTag puzzleBoxSocketTag;  // how it lies in the box

    bool DistanceIsBiggerThanOne(ZDSocket* socket);

protected:
    void Wake() override;
    void OnPointerUp(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDEPuzzle>& type);
    friend TypeAccess;
};
