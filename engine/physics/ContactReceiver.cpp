#include "engine/physics/ContactReceiver.h"
#include "engine/physics/Contacts.h"

namespace engine {

ContactReceiver::ContactReceiver() { Contacts::Greet(*this); }
ContactReceiver::~ContactReceiver() { Contacts::Forget(*this); }

}
