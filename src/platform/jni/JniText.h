#pragma once

#include <jni.h>

// Java's texts and ours. Java's may be missing, hold halves of characters, or be too long
// to be meant: then they are empty.
std::string textFromJava(JNIEnv* env, jstring text);
jstring textToJava(JNIEnv* env, const std::string& text);
