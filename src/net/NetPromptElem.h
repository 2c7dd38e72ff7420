#pragma once

// One line for the prompt banner: what another player did, or a plain message of the
// server. Each Q in the contents of the former stands for a value.
class NetPromptElem {
public:
    int geteINDEX() const { return index; }
    void seteINDEX(int value) { index = value; }
    int geteNUM() const { return num; }
    void seteNUM(int value) { num = value; }
    int geteTYPE() const { return type; }
    void seteTYPE(int value) { type = value; }
    std::string geteCONTENTS() const { return contents; }
    void seteCONTENTS(std::string value) { contents = std::move(value); }
    bool geteISSYS() const { return isSystem; }
    void seteISSYS(bool value) { isSystem = value; }

    std::map<std::string, std::string> infoMap; // "Q1" for the first Q, and so on

private:
    int index = 0; // how the server names the notice
    int num = 0;
    int type = 0; // chooses the colours of the values
    std::string contents;
    bool isSystem = false;
};
