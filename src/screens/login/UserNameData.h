#pragma once

// An account that was used on this device, as a row of the list shows it.
class UserNameData {
public:
    UserNameData() = default;
    UserNameData(std::string name, std::string password) : name(std::move(name)), passWord(std::move(password)) {}

    std::string getName() const { return name; }
    void setName(std::string value) { name = std::move(value); }
    std::string getPassWord() const { return passWord; }
    void setPassWord(std::string value) { passWord = std::move(value); }
    bool getDeleteCell() const { return isDeleted; }
    void setDeleteCell(bool value) { isDeleted = value; }

private:
    std::string name;
    std::string passWord;
    bool isDeleted = false;
};
