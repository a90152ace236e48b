#pragma once

namespace Quorvane {

class AccountAppleModel;
class AccountModel;
class ApplicationModel;

// The process's own models. Made when first asked for; nobody retains or releases them.
class MyBase {
public:
    static ApplicationModel* application();
    static AccountModel* account();
    static AccountAppleModel* accountApple();
};

}  // namespace Quorvane
