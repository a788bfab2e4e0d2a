#include "game/saving/slots/cloud/BasicAuthorizer.h"
#include "engine/device/Web.h"
#include "game/saving/slots/cloud/StringExtensions.h"

void BasicAuthorizer::AddHeaderInfo(engine::WebRequest& request) const {
    std::string login = SaveSystem::StringExtensions::Base64Encode(_username + ":" + _password);
    request.headers.push_back({"Authorization", "Basic " + login});
}
