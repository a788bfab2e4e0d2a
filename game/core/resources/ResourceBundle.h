#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>
#include "engine/core/math/Vec2.h"
#include "engine/device/Bytes.h"
#include "engine/device/FileStream.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

/// A file with pictures and films that are read one by one while the game runs: a line of JSON that says where
/// each lies, then their bytes. As shipped the pictures are packed small; a recompressed copy loads faster.
class ResourceBundle {
public:
    struct Entry {
        std::string name;
        int64_t offset = 0, length = 0;  // behind the first line

        // Only for sprites.
        int width = 0, height = 0;
        Vec2 pivot;
        float pixelsPerUnit = 100;

        static void Describe(TypeBuilder<Entry>& type);
    };

    struct Head {
        bool isPacked = true;  // sprites are PNG files
        std::vector<Entry> sprites, films;
        std::vector<Entry> blueprints;  // their texts

        static void Describe(TypeBuilder<Head>& type);
    };

    // Both work beside the game and fail when the bundle is missing or damaged.
    static Task<std::shared_ptr<ResourceBundle>> LoadAsync(const std::string& path);
    static Task<> RecompressAsync(const std::string& source, const std::string& target);

    explicit ResourceBundle(const std::string& path);

    /// None when there is none of that name and type. The same one each time.
    Ref<Object> Load(const std::string& name, const Type& type);
    const std::string& Path() const { return path; }

    // For whoever makes the objects by other rules.
    const Head& Contents() const { return head; }
    Bytes Read(const Entry& entry);
    Bytes Pixels(const Entry& entry);

private:
    std::string path;
    FileStream file;  // stays open: the system may clear the cache while we play
    Head head;
    int64_t start = 0;  // of the pictures
    std::map<const Entry*, Ref<Object>> loaded;

    void Check(const Entry& entry) const;
    Ref<Object> LoadSprite(const Entry& entry);
};
