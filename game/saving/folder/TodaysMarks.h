#pragma once
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDDraggableObject.h"

/// By what machines know a thing, where it fits, what it piles up with, and how it sounds: a saved room holds that as
/// it was when the thing was first built, and today's content may say more. Play takes away none of it, and changes
/// only how a thing lies in a socket that it fits: that stays as it was saved. The same goes for whether a place gets a
/// new thing while the old one is out. What lay open on a board and has a place in a socket there today comes home to
/// that: its number may be another one since, but its name and the spot where it began are the same.
class TodaysMarks {
public:
    void Note(const SceneObject& builtContent);
    void Renew(const SceneObject& savedContent) const;  // before it wakes

private:
    struct Marks {
        std::optional<std::string> text;
        std::vector<ZDSocketTag> sockets;
        std::vector<ZDHoverTag> hovers;
        ZDDraggableObject::Pointer pointerDown;
        float dropPitch;
        std::string pile;  // of this kind
        float pileReach = 0;
        Color pileColor;
    };
    struct Home {
        std::string name;  // of the thing
        Vec2 spot;
        int socket;
    };
    std::unordered_map<int32_t, Marks> marks;       // by identifier
    std::unordered_map<int32_t, bool> waitsForOld;  // by the first kind that a place hands out
    std::vector<Home> homes;

    void FindHome(ZDDraggableObject& thing) const;
};
