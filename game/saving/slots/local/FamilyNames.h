#pragma once
#include <string>

/// The names under which this device has logged in at a slot server. One of them belongs to every child here.
namespace FamilyNames {
bool AreSame(const std::string& one, const std::string& other);  // in large or small letters
std::string Last();                                              // none before the first login
/// That name as it was written the first time, because an old server tells large letters from small ones. None: it is
/// new.
std::string Known(const std::string& name);
void Use(const std::string& name);       // is the last one from now on
void Remember(const std::string& name);  // was used some time ago
}
