#pragma once
#include <string>
#include <vector>
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Engine.h"

enum class StoreEdition : int32_t {
    GoogleFree,
    GooglePaid,
    AmazonFree,
    AmazonPaid,
    AmazonKids,  // has no store pages
    AppleFree,
    ApplePaid,
    HuaweiFree
};
void Describe(TypeBuilder<StoreEdition>& type);

/// How one of the maker's apps is known in one store. Base of the store helpers.
class StoreListing : public Component {
public:
    static constexpr StoreEdition ThisBuild = StoreEdition::GoogleFree;

    StoreEdition edition = StoreEdition::GoogleFree;
    std::string appIdentifier;  // empty: this app
    std::string storeId;        // the store's own, where it has such
    std::string urlScheme;      // by which Apple's devices find the app
    std::string amazonLinkPrefix = "https://www.amazon.com/dp/",
                huaweiLinkPrefix = "https://appgallery.huawei.com/app/";

    /// The first helper on the object that serves this build; may be none.
    template <class Helper> static Ref<Helper> Select(const SceneObject& object) {
        std::vector<Ref<Helper>> helpers;
        object.AllOn(helpers);
        for (const Ref<Helper>& helper : helpers)
            if (helper->ShouldUsed()) return helper;
        return nullptr;
    }

protected:
    const std::string& Identifier() const;
    bool IsInstalled() const;
    void Launch() const;
    void OpenPage() const;

private:
    bool IsApple() const { return edition == StoreEdition::AppleFree || edition == StoreEdition::ApplePaid; }

    static void Describe(TypeBuilder<StoreListing>& type);
    friend TypeAccess;
};
