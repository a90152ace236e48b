/*
 * Calls the host's static reviewAlert() and does nothing when that method can't be found.
 */
#include "libs/Quorvane/Internal/ReviewHelper.h"

#include "platform/android/Jni.h"

void ReviewHelper::appReviewAlert() {
    JniMethod method;
    if (Jni::findStaticMethod(method, "jp/morrowick/Quorvane/ReviewHelper", "reviewAlert", "()V"))
        method.env->CallStaticVoidMethod(method.cls, method.id);
}
