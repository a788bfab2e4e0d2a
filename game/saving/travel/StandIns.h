#pragma once
#include "game/core/sharing/ZDShareItem.h"
#include "game/saving/travel/ListOfSharedItems.h"

class ShareFolder;

/// Makes up for what the child has left in other games: what spawners have handed out, or their pools would be empty
/// for good, and what belongs in a larder, or nobody could eat here any more. The scene was built with everything in
/// its place; before the saved rooms replace that, the things that this game no longer has are copied. The one that is
/// abroad stays where the child put it.
class StandIns {
public:
    explicit StandIns(ShareFolder& folder);  // before anything is loaded

    void CopyMissing(const SceneObject& builtContent);
    void FillPools();          // once the saved rooms stand
    static void FillLarder();  // once all who travel are here: they may have brought it along

private:
    ListOfSharedItems held;  // by this game, at its last save; without what others have saved since
    ZDShareItem::List copies;
    static inline ZDShareItem::List forLarder;

    bool IsMissing(const ZDShareItem& item) const;
};
