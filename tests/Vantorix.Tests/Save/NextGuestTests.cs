using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>
/// A guest creates an account, and somebody else plays as the guest on the same device. Both send the same id when they
/// log in, but others must never mistake one for the other.
/// </summary>
public sealed class NextGuestTests : IDisposable
{
    const string Device = "5f0e7c1d2b3a49688877665544332211";

    readonly TestServer server = new();

    /// <summary>Mail can only be sent to players who have been here.</summary>
    public NextGuestTests() => server.ReadMail("dora");

    public void Dispose() => server.Dispose();

    SignInResponse CreateAccount(string name) => server.SignIn(Device, name, device: Device);

    /// <summary>The guest of the device writes to Dora. Returns the id that she sees.</summary>
    string WriteToDora()
    {
        server.SendMail(Device, "dora");
        return server.ReadMail("dora")[0].SenderId;
    }

    /// <summary>In earlier accounts, the id of the player is also the one with which devices log in.</summary>
    [Fact]
    public void Account_with_a_single_id_can_still_be_used_on_several_devices()
    {
        const string Id = "acc-0123456789ABCDEF01234567";
        server.Store(Id, new Account());
        server.Store(Id, new Credentials());
        server.Store(
            Login.GetKey(AccountProvider.GooglePlay, "anna"),
            new Login { AccountId = Id, ProofHash = Credentials.Hash(new string('x', 40)) }
        );
        Assert.All(
            [Device, "another-device"],
            device =>
            {
                SignInResponse account = server.SignIn(device, "anna", device);
                Assert.Equal((false, Id, Id), (account.IsNewAccount, account.LoginId, account.PlayerId));
                Assert.Equal(
                    ClanStatusCode.Ok,
                    (ClanStatusCode)server.AskClanAs(account, new ReadReceivedMailRequest()).Status
                );
            }
        );
    }

    [Fact]
    public void Player_keeps_friends_clan_and_mail_and_the_next_guest_has_his_own()
    {
        server.CreateClan(Device, "Comets");
        string anna = WriteToDora();
        SignInResponse account = CreateAccount("anna");
        Assert.Equal((true, anna), (account.IsNewAccount, account.PlayerId));

        // Dora answers the old letter. The next guest writes to her, too.
        server.SendMail("dora", anna);
        string guest = WriteToDora();
        Assert.NotEqual(anna, guest);
        Assert.Empty(server.ReadMail(Device));
        server.SendMail("dora", guest);
        Assert.Single(server.ReadMail(Device));
        Assert.Single(server.AskClanAs(account, new ReadReceivedMailRequest()).Messages);
        Assert.Null(server.AskClan(Device, new ReadClanInfoRequest()).Clan);
        Assert.Equal("Comets", server.AskClanAs(account, new ReadClanInfoRequest()).Clan?.Name);

        // A blocked player cannot write with a new account either.
        server.AskClan("dora", new BlockMailSenderRequest { SenderId = guest });
        SignInResponse second = CreateAccount("bert");
        int received = server.ReadMail("dora").Count;
        server.AskClanAs(
            second,
            new SendMailRequest
            {
                Message = new() { RecipientId = "dora", Text = "Hello" },
            }
        );
        Assert.Equal((guest, received), (second.PlayerId, server.ReadMail("dora").Count));
    }

    /// <summary>The response was lost, so his game does not know that he has an account.</summary>
    [Fact]
    public void Guest_who_deletes_everything_does_not_return_to_the_account_that_he_created_before()
    {
        CreateAccount("anna");
        server.Ask<DeleteAccountResponse>(Device, new DeleteAccountRequest(), device: Device);
        Assert.Equal(
            ReplyStatus.Refused,
            server.Ask<RenewSignInResponse>(Device, new RenewSignInRequest(), device: Device).Status
        );
    }

    /// <summary>Anna has the id of the device, and Bert, who was the guest after her, has one of his own.</summary>
    [Fact]
    public void Nobody_can_write_to_the_player_of_a_deleted_account()
    {
        SignInResponse[] accounts = [CreateAccount("anna"), CreateAccount("bert")];
        Assert.All(accounts, account => Assert.Equal(ClanStatusCode.Ok, server.SendMail("dora", account.PlayerId)));
        Assert.All(accounts, account => server.AskAs<DeleteAccountResponse>(account, new DeleteAccountRequest()));
        Assert.All(
            accounts,
            account => Assert.Equal(ClanStatusCode.PlayerNotFound, server.SendMail("dora", account.PlayerId))
        );
    }

    /// <summary>The log of a player's game names the id with which it logs in, too.</summary>
    [Fact]
    public void Operator_is_told_if_an_id_belongs_to_no_player()
    {
        SignInResponse account = CreateAccount("anna");
        string Ban(string id) => server.SendAsOperator($"{ServerEndpoints.BanFromFeatures}?id={id}&to=chat")[..3];
        Assert.Equal(("200", "404"), (Ban(account.PlayerId), Ban(account.LoginId)));
    }

    /// <summary>A modified game can choose any id, and its player can then ask for a new password for it.</summary>
    [Fact]
    public void Operator_does_not_give_an_account_to_somebody_whose_id_is_its_name()
    {
        CreateAccount("anna");
        string Reset(string id) => server.SendAsOperator($"{ServerEndpoints.ResetPassword}?id={id}");
        Assert.StartsWith("200 anna now signs in", Reset("anna"));
        server.Ask<PingResponse>("anna", new PingRequest());
        Assert.StartsWith("404", Reset("anna"));
        Assert.StartsWith("200 anna now signs in", Reset(Device));
    }

    /// <summary>Otherwise, a player could escape by creating an account and signing out again.</summary>
    [Fact]
    public void Operator_settings_for_a_player_also_apply_to_others_who_begin_with_his_progress()
    {
        server.WriteSetting("Players", $$"""{ "{{Device}}": { "hTChat": true } }""");
        SignInResponse anna = CreateAccount("anna");
        SignInRequest secondAccount = new() { LoginName = "annabel", PasswordProof = new string('x', 40) };
        SignInResponse annabel = server.AskAs<SignInResponse>(anna, secondAccount, device: Device);
        SignInResponse bert = CreateAccount("bert");
        SignInResponse nextGuest = new() { LoginId = Device, DevicePassword = "the-secret-of-" + Device };
        server.AskAs<DeleteAccountResponse>(nextGuest, new DeleteAccountRequest(), device: Device);
        Assert.All(
            [anna, annabel, bert, nextGuest],
            player =>
                Assert.Equal(
                    ClosableFeatures.typedChat,
                    server.AskAs<PingResponse>(player, new PingRequest()).ClosedFeatures
                )
        );
    }

    /// <summary>Everybody can see the ids by which others know a player, but they open nothing.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Nobody_can_log_in_with_the_player_id_of_somebody_else(bool isDeleted)
    {
        SignInResponse account = CreateAccount("anna");
        string guest = WriteToDora();
        if (isDeleted)
            server.Ask<DeleteAccountResponse>(Device, new DeleteAccountRequest(), device: Device);
        foreach (string id in new[] { guest, account.PlayerId, account.LoginId })
        {
            SignInResponse stranger = new() { LoginId = id, DevicePassword = "a guess about the password" };
            Assert.Equal(
                ReplyStatus.WrongDevicePassword,
                server.AskAs<PingResponse>(stranger, new PingRequest()).Status
            );
        }
        // The account of the guest's predecessor is still there.
        Assert.Equal(ReplyStatus.Ok, server.AskAs<DownloadSaveResponse>(account, new DownloadSaveRequest()).Status);
    }

    /// <summary>
    /// The game in a moved folder logs in with the id of the earlier device. Friends still know the player by it.
    /// </summary>
    [Fact]
    public void Nobody_can_take_the_id_of_a_guest_who_has_deleted_everything_in_a_moved_folder()
    {
        server.Ask<DeleteAccountResponse>(Device, new DeleteAccountRequest(), device: "another-device");
        SignInResponse stranger = new() { LoginId = Device, DevicePassword = "a guess about the password" };
        Assert.Equal(ReplyStatus.WrongDevicePassword, server.AskAs<PingResponse>(stranger, new PingRequest()).Status);
    }

    /// <summary>
    /// An account of another server gets a new password with each sign-in there. Because anybody could be first to send
    /// one, it must not lead to the player whom others still know.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Player_from_another_server_returns_as_a_new_one_after_deleting_everything(bool hasAccountHere)
    {
        const string Id = "acc-0123456789ABCDEF01234567";
        if (hasAccountHere)
            server.SignIn(Id, "anna", Device);
        server.SendMail(Id, "dora");
        string knownId = server.ReadMail("dora")[0].SenderId;
        server.WriteSetting("Players", $$"""{ "{{knownId}}": { "hTChat": true } }""");
        server.Ask<DeleteAccountResponse>(Id, new DeleteAccountRequest(), device: Device);
        Assert.Equal(ClanStatusCode.PlayerNotFound, server.SendMail("dora", knownId));

        PingResponse LogIn(string password) =>
            server.AskAs<PingResponse>(new() { LoginId = Id, DevicePassword = password }, new PingRequest());
        PingResponse reply = LogIn("the password from the next sign-in");
        Assert.Equal((ReplyStatus.Ok, ClosableFeatures.typedChat), (reply.Status, reply.ClosedFeatures));
        Assert.NotEqual(knownId, reply.SenderId);
        Assert.Equal(ReplyStatus.WrongDevicePassword, LogIn("a guess about the password").Status);
    }
}
