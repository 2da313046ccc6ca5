/*
 * Plays out whole game lives on simulated devices against two test servers and checks who is in
 * the game afterwards, with which level, friends, clan and crystals. A folder stands for an
 * installation: Start opens it and syncs it with a server, Play does so until the progress is in
 * use, and Enter also joins the chat connection. The game under test lives in static state, so the
 * helpers act on whichever folder was opened last and on the server connected last. Signing out,
 * deleting an account or changing the device id ends the running game, so a test has to open a
 * folder again before it goes on.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>A family on one machine, with folders and accounts that come and go: everybody has his own, and nobody another's.</summary>
public sealed class FamilyTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so no test sees what another left on
    /// these servers. A start connects to home unless it is told otherwise.
    /// </summary>
    readonly TestServer home = new(), friends = new();

    public FamilyTests() => TestProfile.Fresh();

    public void Dispose()
    {
        // The device id is static and would outlive this test, which may have replaced it through
        // GetNewDeviceId.
        MGCryptoLoader.DeviceId = "";
        home.Dispose();
        friends.Dispose();
    }

    static void Open(string folder)
    {
        // The previous game ends while Prefs.Folder still names its own folder. Progress that is
        // to survive this must have been written before, as Reach and TakeTheOther do.
        World.Reset();
        (Prefs.Folder, MGCryptoLoader.DeviceId) = (folder, "");
        MGEncryptedData.OpenWithoutBoot();
    }

    /// <summary>A start: until the server has its progress or it has the server's, or a question is open.</summary>
    void Start(string folder, TestServer? there = null)
    {
        Open(folder);
        (there ?? home).Connect();
        bool isSettled = false;
        SyncGameManager.Instance.CheckSync(() => isSettled = true);
        // The callback alone is not enough, because a sync may still be running when it comes. An
        // open question ends the wait by itself, since the sync cannot finish before the player
        // answers.
        TestServer.RunUntil(() => SyncGameManager.IsSettling || isSettled && !SyncGameManager.Instance.IsBusy);
    }

    /// <summary>What the server has is taken by the first start and played with the next.</summary>
    void Play(string folder, TestServer? there = null)
    {
        Start(folder, there);
        // With a question open there is no second start, so that the caller can still answer it
        // with TakeTheOther.
        if (!SavedGamePopup.hasInstance)
            Start(folder, there);
        // These steps bring the static state in line with the player who is in the game now. The
        // chats are emptied before Recall, or those of the previous player would still be in the
        // list.
        ItemManager.UpdateData();
        GAMESTATE.user_id = SyncGameManager.GetCurrentOrDeviceId();
        DataStorage.chats.Clear();
        DataStorage.Recall();
    }

    /// <summary>As a game does, whose friends hear of it.</summary>
    void Enter(string folder)
    {
        Play(folder);
        // The instance is read just for the effect of creating it; the login then needs frames to
        // complete.
        _ = SocketManager.Instance;
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
    }

    /// <summary>
    /// Sets level and crystals to the same number, so Reach(30) also means 30 crystals, from which
    /// the gift tests calculate. The value may be lower than before. Returns once the sync has
    /// ended and the folder holds the result.
    /// </summary>
    static void Reach(int level)
    {
        DecodeData.Set(GAMESTATE.LEVEL, level);
        DecodeData.Set(GAMESTATE.CRYSTAl, level);
        SyncGameManager.SaveBatchData(false, true, SendSaveReason.Win);
        TestServer.RunUntil(static () => !SyncGameManager.Instance.IsBusy);
        MGEncryptedData.WriteBeforeQuit();
    }

    static int Level => DecodeData.Get(GAMESTATE.LEVEL);

    static string Id => SyncGameManager.GetCurrentOrDeviceId();

    /// <summary>Where the two games are asked about, the account's goes on.</summary>
    static void SignIn(string name, string password = "open sesame")
    {
        // Success is reported as null, so the wait needs another value to tell that no answer has
        // come yet.
        string? answer = "none";
        MGMonoAccount.Instance.SignIn(name, password, problem => answer = problem);
        TestServer.RunUntil(() => answer != "none" && !SyncGameManager.Instance.IsBusy);
        Assert.Null(answer);
        TakeTheOther();
    }

    /// <summary>
    /// The first press leaves the question open for a confirmation and the second one answers it.
    /// Without a question there are no presses, so this may be called after any sign-in or start.
    /// </summary>
    static void TakeTheOther()
    {
        for (int press = 0; press < 2 && SavedGamePopup.hasInstance; press++)
            SavedGamePopup.Instance.OnClickRestore();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance && !SyncGameManager.Instance.IsBusy);
        MGEncryptedData.WriteBeforeQuit();
    }

    /// <summary>
    /// Success shows in the game quitting, not in the callback, which here fails the test with the
    /// problem it is given.
    /// </summary>
    static void SignOut()
    {
        MGMonoAccount.Instance.SignOut(static problem => Assert.Fail(problem));
        TestServer.RunUntil(static () => World.IsQuitting);
    }

    static void DeleteAccount()
    {
        MGMonoAccount.Instance.GameObject.GetOrAdd<DeleteAccountBehaviour>().Delete();
        TestServer.RunUntil(static () => DialogConfirm.hasInstance);
    }

    static void GetNewDeviceId()
    {
        MGCryptoLoader.RandomizeDeviceId();
        DialogConfirm.Instance.OnClickYes();
        TestServer.RunUntil(static () => World.IsQuitting);
    }

    /// <summary>
    /// Keep puts the talk where Recall finds it, and the write brings it to disk. Otherwise the
    /// next Play, which empties the list, would lose it.
    /// </summary>
    static void WriteTo(string friend)
    {
        DataStorage.BeginChat(new(friend, friend, 1)).Add(new(SocialDoor.Message, "Hello", friend, 1, "", 0));
        DataStorage.Keep();
        MGEncryptedData.WriteBeforeQuit();
    }

    /// <summary>
    /// Lists the ids of the chat partners, so "carl" means that there is one chat, and with him.
    /// </summary>
    static string Friends => string.Join(' ', DataStorage.chats.Select(static chat => chat.User.k));

    /// <summary>The player who is in the game, in the server's eyes.</summary>
    static MGMonoAccount_LinkResponse Me => new() { lId = Id, pw = SyncUtils.GetPassword() };

    /// <summary>
    /// The brother's game gets another identity in one of two ways: a new device id in the same
    /// folder, or a move of the folder. Level 50 belongs to the time before that, so getting 30
    /// back at the end rules out that the older save was restored.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_guest_outlives_the_account_that_his_sister_deletes_on_his_machine(bool hasNewId)
    {
        string hers = Prefs.Folder, old = hers + "-old", moved = hers + "-moved";
        Play(hers);
        Reach(40);
        SignIn("anna");
        Play(old);
        Reach(50);
        if (hasNewId)
        {
            GetNewDeviceId();
            Play(old);
            moved = old;
        }
        else
        {
            World.Reset();
            Directory.Move(old, moved);
            Play(moved);
        }
        Reach(30);
        string guest = Id;
        SignIn("anna");
        Play(moved);
        // Confirms that the account's game has replaced the guest's 30 before the account is
        // deleted; otherwise the last check would prove nothing.
        Assert.Equal(("anna", 40), (MGMonoAccount.socialName, Level));
        DeleteAccount();

        Play(moved);
        Assert.Equal((guest, 30), (Id, Level));
    }

    [Fact]
    public void A_guest_keeps_his_friends_and_talks_when_his_sister_deletes_the_account_that_she_has_made_there()
    {
        string folder = Prefs.Folder;
        Play(folder);
        Reach(30);
        SignIn("anna");
        SignOut();
        Play(folder);
        // Read after the sign-out, because it is this guest, and not the account, who gets the
        // friend and the clan below. He makes no progress of his own: the 30 expected at the end
        // was reached before the account was made.
        string guest = Id;
        WriteTo("carl");
        home.AskClanAs<ClanBaseResponse>(Me, new CreateClanRequest { clan = new() { name = "Brothers" } });
        home.Do<Store>(store => FriendBook.Befriend(store, guest, "carl"));
        SignIn("anna");
        Play(folder);
        DeleteAccount();

        Play(folder);
        Assert.Equal((guest, 30, "carl", "Brothers"), (Id, Level, Friends, home.AskClanAs<ReadClanInfoResponse>(Me, new ReadClanInfoRequest()).clan?.name));
    }

    /// <summary>Only she herself was the guest there since.</summary>
    [Fact]
    public void Who_has_signed_out_and_in_again_deletes_all_that_is_hers()
    {
        string folder = Prefs.Folder;
        Enter(folder);
        Reach(30);
        SignIn("anna");
        SignOut();
        Enter(folder);
        SignIn("anna");
        Play(folder);
        DeleteAccount();
        Play(folder);
        // A guest's copy left behind would show level 30 here.
        Assert.Equal(0, Level);
    }

    [Fact]
    public void A_guest_who_came_with_his_folder_is_himself_again()
    {
        string hers = Prefs.Folder, old = hers + "-old", moved = hers + "-moved";
        Play(hers);
        Reach(40);
        SignIn("anna");
        Play(old);
        Reach(30);
        string guest = Id;
        World.Reset();
        Directory.Move(old, moved);
        Play(moved);
        SignIn("anna");
        Play(hers);
        // The account is deleted from her folder, so the moved one does not take part in it.
        DeleteAccount();

        // Opened without a server, so that the refusal is made and written before the next
        // contact. Start resets the game and would lose it otherwise.
        Open(moved);
        WhoPlays.Refuse();
        MGEncryptedData.WriteBeforeQuit();
        Start(moved);
        Assert.Equal(guest, Id);
    }

    [Fact]
    public void Who_makes_an_account_at_a_friends_server_keeps_the_clan_that_he_has_there()
    {
        string folder = Prefs.Folder;
        Play(folder);
        Reach(30);
        SignIn("anna");
        Play(folder, friends);
        friends.AskClanAs<ClanBaseResponse>(Me, new CreateClanRequest { clan = new() { name = "Comets" } });
        Assert.Equal("Comets", friends.AskClanAs<ReadClanInfoResponse>(Me, new ReadClanInfoRequest()).clan?.name);
        // The game is still connected to the friend's server, so this makes a second account named
        // anna there. Me is evaluated again below and asks as the player who is signed in by then.
        SignIn("anna");
        Assert.Equal("Comets", friends.AskClanAs<ReadClanInfoResponse>(Me, new ReadClanInfoRequest()).clan?.name);
    }

    [Fact]
    public void Nobody_is_in_her_account_because_a_file_was_damaged()
    {
        string folder = Prefs.Folder;
        Play(folder);
        Reach(30);
        SignIn("anna");
        Play(folder);
        Reach(40);
        SignOut();
        World.Reset();
        // The file written last, after the sign-out, is the one to be damaged. What remains in the
        // folder is no newer and may still tell of the account.
        string newest = Directory.GetFiles(folder).MaxBy(static file => new FileInfo(file).LastWriteTimeUtc)!;
        File.WriteAllBytes(newest, new byte[100]);
        Play(folder);
        Assert.Equal("", MGMonoAccount.socialName);
    }

    [Fact]
    public void A_gift_to_all_is_not_there_again_for_each_account_that_is_made()
    {
        home.WriteSetting("Mail", """[{ "id": "gift", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 7 } }]""");
        string folder = Prefs.Folder;
        Play(folder);
        Reach(30);
        for (int i = 0; i < 3; i++)
        {
            bool isOver = false;
            // Both callbacks end the wait, because from the second round on a refusal is a valid
            // answer, too.
            ClanDeals.OpenLetter.Begin(new() { ibId = "gift" }, _ => isOver = true, _ => isOver = true);
            TestServer.RunUntil(() => isOver);
            SignIn("anna" + i);
            SignOut();
            Play(folder);
        }
        // 30 crystals from Reach and 7 from the gift, taken once. Taking it in all three rounds
        // would give 51.
        Assert.Equal(37, Rewards.Owned(TypeRewardAll.CRYSTAL));
    }

    [Fact]
    public void Who_closes_the_card_while_his_first_account_is_made_has_the_gift_for_it()
    {
        Play(Prefs.Folder);
        Reach(5);
        UISignIn card = UISignIn.Instance;
        card.Show();
        (card.ifName.Value, card.ifPassword.Value) = ("anna", "open sesame");
        card.OnClickSignIn();
        // The first click just brings up the field for repeating the password; the second one
        // sends the sign-in.
        TestServer.RunUntil(() => card.ifAgain.GameObject.ActiveSelf);
        card.ifAgain.Value = "open sesame";
        card.OnClickSignIn();
        // No frame runs between the click and the close, so the account is completed without the
        // player watching the card.
        card.OnClickClose();
        // Where frames are slow, the answer comes before the card has gone.
        TestServer.RunUntil(static () => !UISignIn.hasInstance && MGMonoAccount.IsSignedIn && !SyncGameManager.Instance.IsBusy);
        Assert.Equal(5 + FirstAccount.Crystals, Rewards.Owned(TypeRewardAll.CRYSTAL));
    }

    const string Experience = "ExExpShip1";

    [Fact]
    public void Who_signs_in_has_the_experience_of_his_own_ships()
    {
        string hers = Prefs.Folder, own = hers + "-own";
        Play(hers);
        DecodeData.Set(Experience, 100);
        Reach(40);
        SignIn("anna");
        Play(own);
        DecodeData.Set(Experience, 5000);
        Reach(30);
        SignIn("anna");
        Play(own);
        // The guest's 5000 is higher on purpose: keeping the larger of both values would pass for
        // the level but not for the experience.
        Assert.Equal((40, 100), (Level, DecodeData.Get(Experience)));
    }

    /// <summary>The server has moved everything to the new account, and the game is killed before it hears of that. Somebody may have signed out there before.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_makes_an_account_has_his_clan_his_talks_and_the_gift_for_it_though_the_answer_is_lost(bool othersWereHere)
    {
        string folder = Prefs.Folder;
        Play(folder);
        if (othersWereHere)
        {
            Reach(20);
            SignIn("bert");
            SignOut();
            Play(folder);
        }
        Reach(30);
        WriteTo("carl");
        home.AskClanAs<ClanBaseResponse>(Me, new CreateClanRequest { clan = new() { name = "Comets" } });
        // Called directly, because the SignIn helper would wait for the answer. The loop below
        // stops as soon as the server has the login, and Play then resets the game.
        MGMonoAccount.Instance.SignIn("anna", "open sesame", static _ => { });
        TestServer.RunUntil(() => home.Find<Login>(Login.Key(MGMonoAccount_AccountType.GooglePlay, "anna")) != null);
        Play(folder);
        Assert.Equal(("anna", 30, "carl", "Comets"), (MGMonoAccount.socialName, Level, Friends, home.AskClanAs<ReadClanInfoResponse>(Me, new ReadClanInfoRequest()).clan?.name));
        Assert.Equal(30 + FirstAccount.Crystals, Rewards.Owned(TypeRewardAll.CRYSTAL));
    }

    /// <summary>Father and sister have made their accounts there and are friends, the brother is the guest.</summary>
    [Fact]
    public void What_she_writes_to_her_brother_is_not_read_by_their_father()
    {
        string folder = Prefs.Folder;
        Enter(folder);
        Reach(20);
        SignIn("father");
        string father = Id;
        SignOut();
        Enter(folder);
        SignIn("sister");
        string sister = Id;
        SignOut();
        Enter(folder);
        Reach(21);
        string brother = Id;
        home.Do<Store>(store => FriendBook.Befriend(store, father, sister));

        SignIn("sister");
        Enter(folder);
        Assert.Equal(sister, Id);
        DataStorage.BeginChat(new(brother, "Brother", 1));
        Assert.True(SocketManager.Instance.SendChat(brother, "Do not tell father"));
        int At(string id) => home.Find<LetterBox>(id)?.letters.Count(letter => letter.letter.fK == sister) ?? 0;
        // Waits for a letter in either box, so one that went to the father ends the wait as well
        // and shows up in the check. A box that does not exist counts as 0.
        TestServer.RunUntil(() => At(brother) + At(father) > 0);
        Assert.Equal((1, 0), (At(brother), At(father)));
    }

    /// <summary>There he has an old game, and takes that one when he is asked.</summary>
    [Fact]
    public void What_he_takes_at_a_friends_server_is_not_written_over_his_game_at_home_unasked()
    {
        string folder = Prefs.Folder;
        Play(folder);
        SignIn("bert");
        Play(folder);
        SignOut();
        Play(folder);
        Reach(5);
        Play(folder, friends);
        Reach(10);
        Play(folder);
        Reach(20);
        // From here on this installation has another name, so that the friend's server asks.
        SignIn("bert");
        Play(folder);
        SignOut();
        Play(folder);
        Reach(30);
        // The first round finds level 10 at the friend's server and leaves 11, which the second
        // round must find. Home has to be at 30 after both.
        for (int time = 0; time < 2; time++)
        {
            Play(folder, friends);
            TakeTheOther();
            Play(folder, friends);
            Assert.Equal(10 + time, Level);
            Reach(11 + time);

            // A single start, so that the check sees the first contact with home. Either a
            // question is open or the save there is still at level 30; both mean that nothing was
            // overwritten unasked.
            Start(folder);
            Assert.True(SavedGamePopup.hasInstance || home.Find<SavedDataVersioned>(Id)?.lv == 30, $"at home there is level {home.Find<SavedDataVersioned>(Id)?.lv} now");
            TakeTheOther();
            Play(folder);
            Assert.Equal(30, Level);
        }
    }
}
