#pragma once

// The design tables as handlers read them: arrays of rows, straight from the files.
class ServerTables {
public:
    static void use(const std::string& folder);
};

// Empty when there is no such table. Stays where it is. One that can't be read throws, so that the call is refused: an
// empty one would ask no price, and would be kept until the next start.
const Json::Value& serverTable(const std::string& name);
// The row whose column has this number; null when there is none.
const Json::Value& serverRow(const std::string& table, const char* column, int id);
// The same for a column of texts.
const Json::Value& serverRowNamed(const std::string& table, const char* column, const std::string& name);
