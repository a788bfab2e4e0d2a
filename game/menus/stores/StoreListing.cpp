#include "game/menus/stores/StoreListing.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/device/Web.h"
#include "engine/device/services/IStorePages.h"
#include "engine/device/services/Services.h"
#include "game/core/utilities/TovrinUtils.h"

const std::string& StoreListing::Identifier() const {
    return appIdentifier.empty() ? Device::Current().app : appIdentifier;
}

bool StoreListing::IsInstalled() const {
    return TovrinUtils::IsApplicationInstalled(IsApple() ? urlScheme : Identifier());
}

void StoreListing::Launch() const { TovrinUtils::OpenApplication(IsApple() ? urlScheme : Identifier()); }

void StoreListing::OpenPage() const {
    switch (edition) {
    case StoreEdition::GoogleFree:
    case StoreEdition::GooglePaid: return Services::StorePages().Open(Identifier());
    case StoreEdition::AppleFree:
    case StoreEdition::ApplePaid: return Services::StorePages().Open(storeId);
    case StoreEdition::AmazonFree:
    case StoreEdition::AmazonPaid: return Web::Open(amazonLinkPrefix + storeId);
    case StoreEdition::HuaweiFree: return Web::Open(huaweiLinkPrefix + storeId);
    case StoreEdition::AmazonKids: return;
    }
}

void Describe(TypeBuilder<StoreEdition>& type) {
    using enum StoreEdition;
    type.Name("Game", "StoreEdition");
    type.Choice("GoogleFree", GoogleFree);
    type.Choice("GooglePaid", GooglePaid);
    type.Choice("AmazonFree", AmazonFree);
    type.Choice("AmazonPaid", AmazonPaid);
    type.Choice("AmazonKids", AmazonKids);
    type.Choice("AppleFree", AppleFree);
    type.Choice("ApplePaid", ApplePaid);
    type.Choice("HuaweiFree", HuaweiFree);
}
template struct Registered<StoreEdition>;

void StoreListing::Describe(TypeBuilder<StoreListing>& type) {
    type.Name("Game", "StoreListing");
    type.Base<Component>();
    type.Field("edition", &StoreListing::edition);
    type.Field("appIdentifier", &StoreListing::appIdentifier);
    type.Field("storeId", &StoreListing::storeId);
    type.Field("urlScheme", &StoreListing::urlScheme);
    type.Field("amazonLinkPrefix", &StoreListing::amazonLinkPrefix);
    type.Field("huaweiLinkPrefix", &StoreListing::huaweiLinkPrefix);
}
template struct Registered<StoreListing>;
