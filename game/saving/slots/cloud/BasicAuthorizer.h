#pragma once
#include <string>
#include "game/saving/slots/cloud/IWWWAuthorizer.h"

/// HTTP Basic authorisation. The password stays in memory.
class BasicAuthorizer : public IWWWAuthorizer {
public:
    BasicAuthorizer(std::string username, std::string password)
        : _username(std::move(username)), _password(std::move(password)) {}

    void AddHeaderInfo(engine::WebRequest& request) const override;
    std::string Account() const override { return _username; }

private:
    std::string _username, _password;
};
