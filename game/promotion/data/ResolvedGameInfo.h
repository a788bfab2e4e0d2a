#pragma once
#include <stdexcept>
#include <string_view>
#include "game/promotion/data/CrossPromoConfiguration.h"
#include "game/promotion/data/GameInfo.h"

/// A game as its group names it, together with its own record.
struct ResolvedGameInfo {
    GameInfoReference::Pointer Reference;
    GameInfo::Pointer Info;

    ResolvedGameInfo(GameInfoReference::Pointer reference, GameInfo::Pointer info)
        : Reference(std::move(reference)), Info(std::move(info)) {
        if (!Reference) throw std::invalid_argument("reference");
        if (!Info) throw std::invalid_argument("info");
    }

    bool IsOn(std::string_view key) const;  // an option of the reference, even a false one, hides that of the record
};
