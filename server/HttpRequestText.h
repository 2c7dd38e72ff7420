#pragma once

// One request as it arrives.
struct HttpRequestText {
    enum State { incomplete, complete, broken };

    // Takes the next request off the front of what has arrived. For a broken one `status`
    // says what is wrong, and the connection can't go on.
    State take(std::string& arrived);
    std::string header(const char* lowerCaseName) const;

    std::string method;
    std::string path;                           // without the query
    std::map<std::string, std::string> headers; // names in lower case
    std::string body;
    bool staysOpen = true;
    int status = 0;

private:
    bool readHead(std::string_view head);
    State fail(int code);
};

// Whether a client waits for a word before it sends the body.
bool wantsToContinue(const std::string& arrived);
std::string httpReplyBytes(int status, const std::string& contentType, const std::string& body, bool staysOpen);
