/*
 * Parses a reply's body and takes out its "result", which stays null when the body is no object.
 */
#include "net/NetReply.h"

#include "model/JsonFields.h"

NetReply::NetReply(void* response) {
    const auto* reply = static_cast<HttpResponse*>(response);
    tag = reply->getHttpRequest()->getTag();
    body = parseJson(reply->getResponseData());
    if (body.isObject()) result = body["result"];
}
