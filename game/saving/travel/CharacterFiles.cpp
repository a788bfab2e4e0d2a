#include "game/saving/travel/CharacterFiles.h"
#include <algorithm>
#include <cstring>
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"
#include "engine/device/Files.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/world/ZDGameManager.h"
#include "game/saving/folder/SceneFiles.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/saving/travel/SharedLists.h"
#include "game/saving/travel/Travellers.h"
#include "game/serialization/files/FileInterfaceExtensions.h"
#include "game/serialization/graph/DeserializationTree.h"

// GAME.objects holds one record for each character: its length in four bytes, then its object graph.
// GAME.objects.meta holds for each record its position in eight bytes, then `currentGame`, `originGame`, `objectID`
// and `staticObjectID`. A text is its length, seven bits at a time, and its bytes in UTF-8.

namespace {
constexpr std::string_view IndexEnding = ".meta";
constexpr Vec3 VisitorsWaitingPlace{0, -10, 0};  // in no room

void WriteUtf8(SerializerOutput& output, const std::string& text) {
    output.Write7BitEncodedInt(static_cast<int32_t>(text.size()));
    output.WriteBytes(text.data(), text.size());
}

std::string ReadUtf8(SerializerInput& input) {
    std::string text(input.ReadCount(), '\0');
    input.ReadBytes(text.data(), text.size());
    return text;
}

/// With its length. Empty when the file ends before the record does.
std::span<const std::byte> RecordAt(const Bytes& objects, int64_t position) {
    auto size = static_cast<int64_t>(objects.size());
    int32_t length = -1;
    if (position >= 0 && position <= size - 4) std::memcpy(&length, &objects[static_cast<size_t>(position)], 4);
    if (length < 0 || length > size - position - 4) return {};
    return std::span(objects).subspan(static_cast<size_t>(position), 4 + static_cast<size_t>(length));
}

/// Destroys, before it wakes, what the scene has already and what a visitor's own game keeps for it.
void DestroyWhatDidNotTravel(ZDShareItem& character, const ZDShareItem::List& shareItems, bool isVisitor) {
    if (isVisitor)
        for (const Ref<ZDDraggableObject>& thing : character.Owner().AllBelow<ZDDraggableObject>(Inactive::Include))
            if (thing && &thing->Owner() != &character.Owner() && !ZDShareItem::Travels(thing->Owner()))
                DestroyNow(&thing->Owner());
    for (const Ref<ZDShareItem>& item : character.WithContents())
        if (item && &item->Owner() != &character.Owner() &&
            CharacterFiles::ContainsObject(shareItems, item->shareInformations))
            DestroyNow(&item->Owner());
}
}

bool CharacterFiles::ContainsObject(const ZDShareItem::List& shareItems, const ShareInformation& identity) {
    return std::ranges::any_of(shareItems, [&](const Ref<ZDShareItem>& item) {
        return ZDShareItem::IsPresent(item) && item->shareInformations == identity;
    });
}

// ---- saving

ZDShareItem::List CharacterFiles::SaveSharableObjects(const ZDShareItem::List& shareItems) {
    Stopwatch watch;
    ZDShareItem::List characters;
    for (const Ref<ZDShareItem>& item : shareItems) {  // one may be gone with the visitor who carried it
        if (!ZDShareItem::IsPresent(item) || !Travellers::IsCharacter(*item)) continue;
        if (!item->shareInformations.BelongToThisGame()) {
            item->PutBackWhatStays();
            Travellers::RemoveFromMenu(*item);
            DestroyNow(&item->Owner());
        } else if (!Travellers::IsForcedHidden(*item)) {
            item->UpdateCurrentGame();
            characters.push_back(item);
        }
    }
    for (const Ref<ZDShareItem>& item : shareItems)
        if (ZDShareItem::IsPresent(item)) item->shareInformations.currentGame = folder.game;

    ListOfSharedItems kept(characters), all(shareItems);
    DeleteItemsFromSharable([&](const auto& identity) { return kept.ContainsBlueprint(identity); }, {folder.game});
    SharedLists(folder).DeleteItemFromLists([&](const auto& identity) { return all.ContainsBlueprint(identity); },
                                            false);

    Index index{ObjectsFile(folder.game)};
    folder.Write(index.targetFile, [&](SerializerOutput& output) {
        for (const Ref<ZDShareItem>& character : characters) {
            index.entries.push_back({output.StreamPosition(), character->shareInformations});
            int64_t length = output.BeginSizeTrack();
            folder.WriteObject(output, character->Owner());
            output.WriteSizeTrack(length);
        }
    });
    WriteIndex(index);
    Log::Info("Write shareables " + std::to_string(watch.Milliseconds()) + " milliseconds!");
    return characters;
}

void CharacterFiles::DeleteItemsFromSharable(const ListOfSharedItems::Filter& shouldDelete,
                                             const std::vector<std::string>& spared) {
    for (Index& index : GetSharablesMetaData()) {
        if (std::ranges::any_of(spared, [&](const auto& game) { return ObjectsFile(game) == index.targetFile; }))
            continue;
        if (std::erase_if(index.entries, [&](const BinaryData& entry) { return shouldDelete(entry.infos); }) > 0)
            Rewrite(index);
    }
}

// ---- loading

ZDShareItem::List CharacterFiles::LoadSharableObjects(ZDShareItem::List& shareItems) {
    ZDShareItem::List loaded;
    for (Index& index : GetSharablesMetaData()) {
        LoadMissing(index, shareItems, loaded);
        if (index.damage) Log::Try([&] { Rewrite(index); });
    }
    SceneFiles::StartRestored(true);
    for (const Ref<ZDShareItem>& character : loaded)
        if (character) Travellers::ShelveVisitor(*character);
    return loaded;
}

// This game's own file counts too: a character that stood outside the rooms' saved content is in no other.
void CharacterFiles::LoadMissing(Index& index, ZDShareItem::List& shareItems, ZDShareItem::List& loaded) {
    bool isOwn = index.targetFile == ObjectsFile(folder.game);
    std::optional<Bytes> objects;
    std::erase_if(index.entries, [&](const BinaryData& entry) {  // those that are damaged
        if (ContainsObject(shareItems, entry.infos)) return false;
        if (!objects) objects = FileInterfaceExtensions::TryReadAllBytes(ShareFolder::Files(), index.targetFile);
        if (!objects) {
            Log::Error("Invalid target file, this should never happen. Aborting");
            return false;
        }
        Ref<ZDShareItem> character = ReadCharacter(*objects, entry, index.damage);
        if (!character) return true;

        DestroyWhatDidNotTravel(*character, shareItems, !isOwn);
        if (isOwn) character->UpdateCurrentGame();
        character->Place().SetPosition(VisitorsWaitingPlace);
        character->Place().SetAngles({});
        DeserializationTree::Activate({&character->Owner()}, &ZDGameManager::Instance()->Place(), Keep::World);
        for (const Ref<ZDShareItem>& item : character->WithContents()) shareItems.push_back(item);
        loaded.push_back(character);
        return false;
    });
}

Ref<ZDShareItem> CharacterFiles::ReadCharacter(const Bytes& objects, const BinaryData& entry,
                                               std::exception_ptr& damage) {
    std::span<const std::byte> record = RecordAt(objects, entry.position);
    Ref<ZDShareItem> character;
    std::exception_ptr error = folder.TryRead({record.begin(), record.end()}, [&](SerializerInput& input) {
        input.Skip(4);
        Ref<SceneObject> root = folder.ReadObject(input);
        character = root->Get<ZDShareItem>();
        if (character && character->shareInformations == entry.infos) return;
        DestroyNow(root);
        throw std::runtime_error("The record of " + entry.infos.ToString() + " holds something else");
    });
    if (!damage) damage = error;
    return character;
}

// ---- the two files

std::string CharacterFiles::ObjectsFile(const std::string& game) const {
    return Files::Join(folder.sharedContentPath, game + ".objects");
}

std::vector<std::string> CharacterFiles::GetObjectMetas() const {
    auto files =
        ShareFolder::Files().GetFiles(folder.sharedContentPath, ".objects.meta", SearchOption::TopDirectoryOnly);
    std::erase_if(files, [](const std::string& file) { return !file.ends_with(IndexEnding); });
    return files;
}

std::vector<CharacterFiles::Index> CharacterFiles::GetSharablesMetaData() {
    std::vector<Index> all;
    for (const std::string& file : GetObjectMetas()) {
        std::optional<Bytes> bytes = FileInterfaceExtensions::TryReadAllBytes(ShareFolder::Files(), file);
        if (!bytes) continue;
        Index& index = all.emplace_back(Index{file.substr(0, file.size() - IndexEnding.size())});
        index.damage = folder.TryRead(std::move(*bytes), [&](SerializerInput& input) {
            while (input.Left() > 0) {
                BinaryData entry{input.ReadInt64()};
                entry.infos.currentGame = ReadUtf8(input);
                entry.infos.originGame = ReadUtf8(input);
                entry.infos.objectID = input.ReadInt();
                entry.infos.staticObjectID = input.ReadInt();
                folder.numbers.Renew(entry.infos);
                index.entries.push_back(std::move(entry));
            }
        });
    }
    return all;
}

void CharacterFiles::WriteIndex(const Index& index) {
    folder.Write(index.targetFile + std::string(IndexEnding), [&](SerializerOutput& output) {
        for (const auto& [position, infos] : index.entries) {
            output.WriteInt64(position);
            WriteUtf8(output, infos.currentGame);
            WriteUtf8(output, infos.originGame);
            output.WriteInt(infos.objectID);
            output.WriteInt(infos.staticObjectID);
        }
    });
}

// What is whole in damaged files stays: it may be all that there is of a doll.
void CharacterFiles::Rewrite(Index& index) {
    folder.Transaction([&] {
        IFileInterface& files = ShareFolder::Files();
        Bytes old = FileInterfaceExtensions::TryReadAllBytes(files, index.targetFile).value_or(Bytes());
        if (index.damage) {
            FileInterfaceExtensions::SetAside(files, index.targetFile + std::string(IndexEnding), TextOf(index.damage));
            files.ReplaceFile(index.targetFile + ".damaged", old);
        }
        std::erase_if(index.entries, [&](const BinaryData& entry) { return RecordAt(old, entry.position).empty(); });
        folder.Write(index.targetFile, [&](SerializerOutput& output) {
            for (BinaryData& entry : index.entries) {
                std::span<const std::byte> record = RecordAt(old, entry.position);
                entry.position = output.StreamPosition();
                output.WriteBytes(record.data(), record.size());
            }
        });
        WriteIndex(index);
    });
}
