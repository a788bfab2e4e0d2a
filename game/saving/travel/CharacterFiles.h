#pragma once
#include <exception>
#include "engine/device/Bytes.h"
#include "game/saving/travel/ListOfSharedItems.h"

class ShareFolder;

/// How dolls travel. Each game writes the characters that it holds into a file of its own, with an index beside it,
/// and shows those of all other games as visitors. A visitor whom the player has touched is this game's at the next
/// save; one who was left alone is dropped again and stays with its game. All under the lock.
class CharacterFiles {
public:
    explicit CharacterFiles(ShareFolder& folder) : folder(folder) {}

    /// Drops the untouched visitors, writes the other characters, and takes all that is left from the other games.
    ZDShareItem::List SaveSharableObjects(const ZDShareItem::List& shareItems);
    /// Brings in every character that the list lacks, and adds to the list what came.
    ZDShareItem::List LoadSharableObjects(ZDShareItem::List& shareItems);

    /// From the files of all games but those named.
    void DeleteItemsFromSharable(const ListOfSharedItems::Filter& shouldDelete, const std::vector<std::string>& spared);

    static bool ContainsObject(const ZDShareItem::List& shareItems, const ShareInformation& identity);

private:
    struct BinaryData {
        int64_t position = 0;  // of its record in the objects file
        ShareInformation infos;
    };
    struct Index {
        std::string targetFile;  // the objects file
        std::vector<BinaryData> entries;
        std::exception_ptr damage;  // the first that was found in either file
    };

    ShareFolder& folder;

    std::string ObjectsFile(const std::string& game) const;
    std::vector<std::string> GetObjectMetas() const;
    std::vector<Index> GetSharablesMetaData();
    void WriteIndex(const Index& index);
    void Rewrite(Index& index);  // with the entries that are left, and only their records

    void LoadMissing(Index& index, ZDShareItem::List& shareItems, ZDShareItem::List& loaded);
    Ref<ZDShareItem> ReadCharacter(const Bytes& objects, const BinaryData& entry, std::exception_ptr& damage);
};
