// What the leak check of the sanitized build lets pass: the records of the design
// tables last as long as the process, also those whose row was replaced.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
    return "leak:TableRow::record\nleak:loadTable\nleak:Tables::\n";
}
