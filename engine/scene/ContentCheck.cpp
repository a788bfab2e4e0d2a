#include "engine/scene/ContentCheck.h"
#include <set>
#include <string>
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ContentFile.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/StartUpLists.h"

namespace engine {

namespace {
/// What is logged while content is built is a mistake in the content: unknown names, lost pictures.
struct MistakeCounter : Tracked {
    std::set<std::string> seen;  // a blueprint's mistakes come with each use of it

    MistakeCounter() { Log::OnLine.Add(this, &MistakeCounter::Note); }
    void Note(const LogLine& line) {
        if (line.level != LogLine::Level::Info) seen.insert(line.text);
    }
};

void BuildOnce(const std::string& name) {
    auto file = ContentFile::Read(name);
    if (file->GetKind() == ContentFile::Kind::Asset) {
        Assets::Load(name, TypeOf<Asset>());
        return;
    }
    for (SceneObject* root : file->Build()) DestroyNow(root);
}
}

int ContentCheck::Run() {
    MistakeCounter mistakes;
    StartUpList::Before().RunOnce();  // names of layers and the like
    auto run = [](auto action) {
        try {
            action();
        } catch (...) {
            Log::Error(TextOf(std::current_exception()));
        }
    };
    for (const std::string& name : ContentFile::Names()) run([&] { BuildOnce(name); });
    run([] {
        for (const std::string& name : ContentFile::SceneNames())
            if (!ContentFile::Exists(name)) Log::Error("content/scenes.json names a scene that is not there: " + name);
    });
    return static_cast<int>(mistakes.seen.size());
}

}
