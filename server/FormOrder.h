#pragma once

// The check value of a call covers its fields in the order of the body. A function whose
// form text differs says here what it holds: names joined by "&", each with the value that
// always stands there if the body has none:
//     static const FormOrder order("getMyBloodInfo", "gameToken&flag=0");
struct FormOrder {
    FormOrder(const char* name, const char* form);
};
