#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// A board of sockets that shows where a held rune belongs. A slot is a sprite renderer at or above a socket; the data
/// holders of socket and rune say by the same text that they belong together. The board itself must have no renderer.
class ZDCRunicTranspHover : public ZDBehaviour {
public:
    void Down();
    void Up();

protected:
    void Start() override;

private:
    std::vector<Ref<ZDDraggableObject>> sets;  // the runes that fingers hold, in the order in which they were taken

    void HandlePointerDown(Vec2 position);
    void HandlePointerUp(Vec2 position);
    Routine YAfterFingers(bool isDown);
    Routine UpdateVis();
    bool IsPlaceOfHeldRune(const ZDSocket& socket) const;

    static void Describe(TypeBuilder<ZDCRunicTranspHover>& type);
    friend TypeAccess;
};
