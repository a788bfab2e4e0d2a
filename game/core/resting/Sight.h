#pragma once
#include <bitset>
#include <functional>
#include <span>
#include <vector>
#include "engine/core/LentList.h"
#include "engine/core/math/Vec2.h"
#include "engine/physics/LayerMask.h"
#include "game/core/Engine.h"

class IRequireOrderAndLayerUpdate;
class ZDDraggableObject;
class ZDSocket;
struct IInput;

/// What a child sees of a thing, and where a finger gets it. Fingers ask here, and all that decides where a thing may
/// lie.
///
/// It looks around once, and then answers about that part of the world for the length of a call. Pictures know
/// themselves where they are opaque: a box around a chair would also hide what lies between its legs.
class Sight {
    /// A picture, or an area that takes a finger.
    struct Cover {
        const Component* owner;
        const SpriteRenderer* picture;
        IRequireOrderAndLayerUpdate* taker;
        const Collider* area;
        Vec2 low, high;

        bool Reaches(Vec2 otherLow, Vec2 otherHigh) const;
        bool Hides(Vec2 spot) const;
        bool IsOf(const Component& whole) const;
        bool IsInFrontOf(IRequireOrderAndLayerUpdate& thing) const;
    };

public:
    /// Some of an even grid over a picture.
    struct Spots {
        static constexpr int Across = 8;
        Vec2 low, step;
        std::bitset<Across * Across> which;

        Vec2 At(size_t i) const;
        Vec2 High() const { return low + step * Across; }
        Spots MovedBy(Vec2 way) const { return {low + way, step, which}; }
        bool HasLess(float share, const Spots& all) const;
    };
    static constexpr float Found = 0.4f;    // share of them that is enough to find a thing, or to know a face
    static constexpr float Little = 0.05f;  // with less it is as good as hidden

    Sight(Vec2 low, Vec2 high);

    /// All over what is painted of it, or over the face of a doll or pet.
    static Spots SpotsOf(ZDDraggableObject& thing);
    /// Those that nothing hides, of all that may.
    Spots FreeOf(
        Spots spots, const std::function<bool(const Cover&)>& mayHide = [](const Cover&) { return true; }) const;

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
    static bool IsHiddenForGood(ZDDraggableObject& thing, float enough = Found, const Component* whole = nullptr);
    enum class HiddenBy { Nothing, Things, Friends };
    /// What would hide it there, in somebody's hand or in what that holds. Things can be carried aside, as milk on the
    /// table; friends stand before it. Who has the place hides nothing in it.
    static HiddenBy WhatHidesIn(ZDSocket& place, ZDDraggableObject& thing);
    /// Which of some is seen below the tip of the finger, but for what the finger holds.
    static IRequireOrderAndLayerUpdate* SeenAt(Vec2 finger, std::span<IRequireOrderAndLayerUpdate* const> some,
                                               const ZDDraggableObject& held);

private:
    mutable LentList<Cover> covers;  // its memory is lent for the length of the call

    Sight(const Sight& all, const Component& whole);
};
