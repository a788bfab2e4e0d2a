#pragma once
#include <memory>
#include "game/promotion/data/HaveDynamicProperties.h"

// Records do not change once they are loaded, and are shared by their `Pointer`.

/// A game within a group. Its options hold for that game in that group only.
struct GameInfoReference : HaveDynamicProperties {
    using Pointer = std::shared_ptr<const GameInfoReference>;

    std::string GameInfoKey;  // the content key of its `GameInfo`

    static void Describe(TypeBuilder<GameInfoReference>& type);
};

/// The games that one banner, or one block of the promotion screen, shows.
struct GamesGroup : HaveDynamicProperties {
    using Pointer = std::shared_ptr<const GamesGroup>;

    std::string GroupKey;
    std::vector<GameInfoReference> Items;

    static void Describe(TypeBuilder<GamesGroup>& type);
};

/// All that this app promotes.
struct CrossPromoConfiguration : HaveDynamicProperties {
    using Pointer = std::shared_ptr<const CrossPromoConfiguration>;

    std::string PublicName;
    std::vector<GamesGroup> Groups;

    static void Describe(TypeBuilder<CrossPromoConfiguration>& type);
};
