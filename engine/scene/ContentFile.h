#pragma once
#include <memory>
#include <string>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/fwd.h"

namespace engine {

/// A scene file, a blueprint or a data asset, parsed. Reading touches no object, so a worker may do it.
class ContentFile {
public:
    /// `name` as in content/scenes.json or a reference, without folder and extension. Throws FileError or JsonError.
    static std::shared_ptr<const ContentFile> Read(const std::string& name);
    static const std::vector<std::string>& SceneNames();       // content/scenes.json, in build order

    /// Loose trees, filled and with their references bound: see LifeCycle. What is wrong in the file is
    /// logged with file and place, and left at its default.
    std::vector<SceneObject*> Build() const;
};

}
