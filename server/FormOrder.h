#pragma once

// The check value of a call covers its fields in the order of the body. A function whose
// form text differs says here what it holds, the names joined by "&":
//     static const FormOrder order("getPlayerInfo", "objID&deviceType&serverID");
// A name that the body lacks is passed over, so one order serves all forms of a function.
struct FormOrder {
    FormOrder(const char* name, const char* form);
};
