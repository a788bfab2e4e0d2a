#pragma once
#include <span>
#include <vector>
#include "engine/core/LentList.h"
#include "engine/core/math/Vec2.h"
#include "engine/physics/LayerMask.h"
#include "game/core/Engine.h"

class IRequireOrderAndLayerUpdate;
class Rectangle;
class ZDDraggableObject;
class ZDSocket;
struct IInput;

/// What a child sees of a thing, and where a finger gets it. Fingers ask here, and all that decides where a thing may
/// lie.
///
/// It looks around once, and then answers about that part of the world for the length of a call. Pictures know
/// themselves where they are opaque: a box around a chair would also hide what lies between its legs.
class Sight {
public:
    static constexpr int Enough = 10;  // of 25 spots on its picture, for a thing to be found

    Sight(Vec2 low, Vec2 high);

    /// Of 25 spots on its picture, those that one sees and where a finger gets it: if it lay so far to the right, and
    /// something were away.
    std::vector<Vec2> SpotsOf(ZDDraggableObject& thing, float way = 0, const Component* without = nullptr) const;

    std::vector<ZDDraggableObject*> Things() const;  // that a finger can take there
    /// Where all switches and the like behind the thing are tapped, also a burner's, if nothing else is in front.
    std::vector<Vec2> ButtonsBehind(ZDDraggableObject& thing) const;

    /// Only what belongs to this one, such as a doll with all that she holds and wears.
    Sight Of(const Component& whole) const { return {*this, whole}; }
    bool Hides(Vec2 spot) const;  // any of it does
    bool Reaches(Vec2 low, Vec2 high) const;

    /// What a finger takes there: the one that one sees, and else, of all whose area it touches, the one in front.
    static Ref<IInput> TakenAt(Vec2 finger, LayerMask layers);

    /// Where it lies it can hardly be seen or taken, and nothing that hides it can be carried aside. With `whole`, only
    /// what belongs to that may hide it.
    static bool IsHiddenForGood(ZDDraggableObject& thing, int enough = Enough, const Component* whole = nullptr);
    enum class HiddenBy { Nothing, Things, Friends };
    /// What would hide it there, in somebody's hand or in what that holds. Things can be carried aside, as milk on the
    /// table; friends stand before it. Who has the place hides nothing in it.
    static HiddenBy WhatHidesIn(ZDSocket& place, ZDDraggableObject& thing);
    /// Which of some is seen below the tip of the finger, but for what the finger holds.
    static IRequireOrderAndLayerUpdate* SeenAt(Vec2 finger, std::span<IRequireOrderAndLayerUpdate* const> some,
                                               const ZDDraggableObject& held);
    /// Nothing in front of the thing hides all below the tip of the finger, but for what the finger holds.
    static bool IsOpenAt(Vec2 finger, ZDDraggableObject& thing, const ZDDraggableObject& held);

private:
    /// A picture, or an area that takes a finger.
    struct Cover {
        Component* owner;
        const SpriteRenderer* picture;
        const Collider* area;
        const engine::SortingGroup* group;  // of the area
        Vec2 low, high;

        bool Reaches(Vec2 otherLow, Vec2 otherHigh) const;
        bool IsAt(Vec2 spot) const;
        bool IsInFrontOf(IRequireOrderAndLayerUpdate& thing) const;
    };
    mutable LentList<Cover> covers;  // its memory is lent for the length of the call

    Sight(const Sight& all, const Component& whole);
    void ForFreeSpots(ZDDraggableObject& thing, const Rectangle& picture, IRequireOrderAndLayerUpdate& place,
                      auto&& counts, auto&& use) const;
};
