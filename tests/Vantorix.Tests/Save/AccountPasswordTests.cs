/*
 * Checks which passwords open an account after a change by the player, a reset by the operator, or
 * creation in an older form. Each test moves between devices by calling StartAndSync with another
 * folder, while the one test server keeps the accounts. TrySignIn returns null on success and
 * otherwise the key of the problem, so a tuple can show in one assertion that the old password
 * fails and the new one works.
 */
using static Vantorix.Tests.TestDevice;

namespace Vantorix.Tests;

public class AccountPasswordTests : CloudSaveTest
{
    /// <summary>The operator gives an account a new password. Returns it.</summary>
    string ResetPassword(string account) =>
        server.SendAsOperator($"{ServerEndpoints.ResetPassword}?id={account}").Split(" with ")[1].Split(' ')[0];

    /// <summary>
    /// Each row pairs the name used to create the account with another spelling that must open it
    /// too: case, the character &lt; and the invisible mark U+200F make no difference.
    /// </summary>
    [Theory]
    [InlineData("Anna", "anna")]
    [InlineData("Max <3", "max 3")]
    [InlineData("\u200FMax", "max")]
    public void Only_the_latest_password_opens_an_account_whether_player_or_operator_has_set_it(
        string name,
        string plain
    )
    {
        const string Wrong = "account_wrong_password";
        StartAndSync(laptop);
        SaveProgress(30, 50);
        // An unknown name is reported as such and leaves the player a guest.
        Assert.Equal(
            (PlayerAccount.UnknownAccountProblem, false),
            (TrySignIn("Anan", "open sesqme"), PlayerAccount.IsSignedIn)
        );
        SignIn(name, "open sesqme");
        // Stays at -1 until the callback runs. A null reply becomes 1, so the wait ends in that
        // case as well.
        int status = -1;
        AccountRequests.ChangePassword("open sesame", reply => status = reply?.Status ?? 1);
        TestServer.RunUntil(() => status >= 0);
        Assert.Equal(ReplyStatus.Ok, status);
        // A player whose id equals the account's name is somebody else.
        Assert.Equal(
            ReplyStatus.Refused,
            server
                .Ask<ChangePasswordResponse>(
                    "anna",
                    new ChangePasswordRequest { NewPasswordProof = new string('k', 40) }
                )
                .Status
        );
        StartAndSync(laptop + "-second");
        Assert.Equal((Wrong, null), (TrySignIn(name, "open sesqme"), TrySignIn(name, "open sesame")));

        // The name goes into a query string, so characters such as < and the space must be
        // escaped.
        string given = ResetPassword(Uri.EscapeDataString(name.ToUpperInvariant()));
        StartAndSync(laptop + "-third");
        Assert.Equal((Wrong, null), (TrySignIn(plain, "open sesame"), TrySignIn(plain, given)));
        Assert.Equal((30, 50), State);
        // Devices that are signed in stay signed in.
        StartAndSync(laptop);
        Assert.True(PlayerAccount.IsSignedIn);
    }

    [Fact]
    public void Operator_can_sign_all_devices_out_of_an_account_and_give_it_a_new_password()
    {
        SignInOnBothDevices();
        Assert.True(PlayerAccount.IsSignedIn);

        // The text after & becomes a second query parameter. With it the reset also signs devices
        // out, whereas the plain reset in the test above leaves them signed in.
        string password = ResetPassword("anna&alone=true");
        StartAndSync(phone);
        Assert.Equal((false, "account_wrong_password"), (PlayerAccount.IsSignedIn, TrySignIn("anna", "open sesame")));
        StartAndSync(laptop);
        // Anna once left other progress as a guest on this device, so she has to choose.
        Assert.Equal((false, true), (PlayerAccount.IsSignedIn, SavedGamePopup.HasInstance));
        ChooseSave(ofServer: false);
        Assert.Null(TrySignIn("anna", password));
        Assert.Equal((true, (30, 50)), (PlayerAccount.IsSignedIn, State));
    }

    [Fact]
    public void Account_created_by_an_older_version_opens_with_its_name_as_it_was_typed()
    {
        // Sent straight to the server, because the proof must be derived from the name exactly as
        // typed.
        SignInRequest older = new()
        {
            LoginName = "Max <3",
            DisplayName = "Max <3",
            Provider = AccountProvider.GooglePlay,
            PasswordProof = AccountProof.CreateForOldAccount("Max <3", "open sesame"),
        };
        Assert.Equal(ReplyStatus.Ok, server.Ask<SignInResponse>("anna", older).Status);
        StartAndSync(laptop);
        Assert.Equal(
            ("account_wrong_password", null),
            (TrySignIn("Max <3", "open sesqme"), TrySignIn("Max <3", "open sesame"))
        );
    }
}
