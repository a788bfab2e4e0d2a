#pragma once
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>
#include "game/core/sockets/ZDHoverTag.h"
#include "game/core/sockets/ZDSocketTag.h"

/// By what machines know a thing, and where it fits: a saved room holds that as it was when the thing was first built,
/// and today's content may say more. Play never changes or takes away any of it.
class TodaysMarks {
public:
    void Note(const SceneObject& builtContent);
    void Renew(const SceneObject& savedContent) const;  // before it wakes

private:
    struct Marks {
        std::optional<std::string> text;
        std::vector<ZDSocketTag> sockets;
        std::vector<ZDHoverTag> hovers;
    };
    std::unordered_map<int32_t, Marks> marks;  // by identifier
};
