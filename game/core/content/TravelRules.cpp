// The rules by which content gives a share item its home and its identity.
#include <stdexcept>
#include "engine/content/ContentBuild.h"
#include "engine/scene/SceneObject.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/sharing/SaveFolderNameBehaviour.h"

namespace {
/// Empty for a blueprint by itself, which stands in no scene.
Value SaveFolderOfScene(Component&, ContentBuild& build) {
    for (SceneObject* root : build.roots)
        if (auto folder = root->Below<SaveFolderNameBehaviour>(Inactive::Include)) return folder->GetSaveFolderName();
    return std::string();
}

Value IdentifierBeside(Component& component, ContentBuild& build) {
    Ref<ZDIdentifier> identifier = component.Owner().Get<ZDIdentifier>();
    if (!identifier) throw std::invalid_argument(component.Owner().name + " has no ZDIdentifier");
    build.Settle(*identifier);
    return identifier->ID;
}

const bool hasTravelRules =
    ContentBuild::AddRule("saveFolder", SaveFolderOfScene) && ContentBuild::AddRule("identifier", IdentifierBeside);
}
