/*
 * Checks what ServerError::read makes of parsed error replies, without any network. A numeric code
 * with an entry in the message table yields that entry's text; otherwise the reply's own text is
 * used, and a reply without a usable code or error stays silent. An error may also be an object
 * that holds a text or a further code.
 */
#include "model/ServerError.h"

#include "tests/data/TableFolder.h"

namespace {

class ServerErrors : public TableFolder {};

TEST_F(ServerErrors, TurnIntoMessages) {
    vxData->m_mNetErrorMsg.slot(110) = "no gold";
    const struct {
        const char* reply;
        ServerError::Kind kind;
        // Percent signs must come through unchanged, so the text may not be used as a format.
        const char* text;
    } cases[] = {
        {R"({"code": 110, "error": "x"})", ServerError::message, "no gold"},
        {R"({"code": 9, "error": "100% lost"})", ServerError::message, "100% lost"},
        {R"({"code": "110", "error": "x"})", ServerError::silent, ""},
        {R"({"error": "x"})", ServerError::silent, ""},
        {R"({"code": 124, "error": "x"})", ServerError::retry, ""},
        {R"({"code": 9, "error": {"error": "closed", "isOpen": 1}})", ServerError::closed, "closed"},
        {R"({"code": 9, "error": {"error": "soon", "isOpen": 0}})", ServerError::message, "soon"},
        {R"({"code": 9, "error": {"error": {"code": 110, "message": "x"}}})", ServerError::message, "no gold"},
        {R"({"code": 9, "error": {"error": {"code": 8, "message": "%s%n"}}})", ServerError::message, "code=8, %s%n"},
        {R"({"code": 9, "error": {"error": {"message": "x"}}})", ServerError::silent, ""},
        {R"({"code": 9, "error": 5})", ServerError::silent, ""},
        {R"([1])", ServerError::silent, ""},
    };
    for (const auto& c : cases) {
        Json::Value reply;
        ASSERT_TRUE(Json::Reader().parse(c.reply, reply));
        const ServerError error = ServerError::read(reply);
        EXPECT_EQ(error.kind, c.kind) << c.reply;
        EXPECT_EQ(error.text, c.text) << c.reply;
    }
}

} // namespace
