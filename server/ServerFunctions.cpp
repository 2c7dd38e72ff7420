#include "server/ServerFunctions.h"

#include "server/FormOrder.h"
#include "server/Registry.h"

Registry& Registry::getInstance() {
    static Registry registry;
    return registry;
}

Json::Value ServerCall::refuse(const std::string& message, int code) {
    refusalCode = code;
    refusalText = message;
    return {};
}

ServesFunction::ServesFunction(const char* name, ServerFunction function) {
    if (!Registry::getInstance().features.emplace(name, std::move(function)).second)
        log("the server's function %s is answered twice", name);
}

ServesAccountFunction::ServesAccountFunction(const char* name, AccountFunction function) {
    Registry::getInstance().accounts[name] = std::move(function);
}

FormOrder::FormOrder(const char* name, const char* form) { Registry::getInstance().forms[name] = form; }
