namespace Vantorix.Tests;

public class ProfileTests
{
    public ProfileTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 0)]
    [InlineData(3, 3)]
    [InlineData(10, 9)]
    [InlineData(11, 0)]
    [InlineData(12, 4)]
    public void Public_profile_contains_the_owned_ships_and_their_skins(int ship, int look) =>
        Assert.Equal(look, PlayerLooks.LookOfShip(new User { listSpaceShip = 1_030_000_009, ns = [0, 4] }, ship));

    [Fact]
    public void Tap_on_a_player_opens_his_card_unless_the_server_does_not_know_him()
    {
        using TestServer server = new();
        server.Ask<UpdateLeaderboardResponse>(
            "anna",
            new UpdateLeaderboardRequest
            {
                score = new UserScore
                {
                    n = "Anna <b>",
                    c = 12,
                    fvShip = 99,
                    listEvolve = [],
                    idCountry = "de",
                },
            }
        );
        server.Connect();

        ProfileBehaviour.Visit("nobody");
        TestServer.RunUntil(static () => !UIWaiting.hasInstance);
        Assert.False(UIPlayerCard.hasInstance);

        // The server's owner can disable player cards in some places only.
        UpdateProfileBehaviour.config.hClanEPL = true;
        ProfileBehaviour.Visit("anna", MeetingPlace.OtherClan);
        Assert.False(UIWaiting.hasInstance);
        ProfileBehaviour.Visit("anna", MeetingPlace.OwnClan);
        TestServer.RunUntil(static () => UIPlayerCard.hasInstance);
        UIPlayerCard card = UIPlayerCard.Instance;
        Assert.Equal(("Anna b", "12"), (card.txtName.Value, card.txtCampaign.Value));
        Assert.NotEqual("–", card.txtRankGlobal.Value);
    }

    /// <summary>
    /// A full squad starts by itself, even while a member signs in as another player or is called to a match.
    /// </summary>
    [Theory]
    [InlineData("Home", true)]
    [InlineData(SurvivalManager.Lobby, false)]
    [InlineData(SurvivalManager.WaitingRoom, false)]
    public void Player_card_has_no_buttons_that_lead_away_from_a_squad(string scene, bool leadsOn)
    {
        DecodeData.Set(SaveKeys.LEVEL, GAMESTATE.LEVEL_PVP_UNLOCK);
        Scenes.Load(scene);
        World.Tick();
        ProfileBehaviour.Visit(GAMESTATE.user_id);
        UIPlayerCard card = UIPlayerCard.Instance;
        Assert.Equal(
            (scene, true, leadsOn, leadsOn),
            (Scenes.Active, card.IsShowed, card.btnAccount.GameObject.Active, card.imgVip.Get<Button>()!.Enabled)
        );
        PopupManager.Instance.Show_Profile(new User { k = "anna" }, null, false);
        Assert.Equal(
            (true, leadsOn, leadsOn),
            (card.btnFollow.GameObject.Active, card.btnMatch.GameObject.Active, card.btnWrite.GameObject.Active)
        );
    }

    [Fact]
    public void Leaderboard_shows_the_top_player_and_an_invite_button_if_there_are_no_friends()
    {
        using TestServer server = new();
        server.Ask<UpdateLeaderboardResponse>(
            "anna",
            new UpdateLeaderboardRequest
            {
                score = new UserScore
                {
                    n = "Anna",
                    c = 180,
                    d = 540,
                },
            }
        );
        server.Connect();
        Scenes.Load("NewLeaderBoard");
        World.Tick();

        ManagerLeaderBoard screen = GameObject.FindFirst<ManagerLeaderBoard>()!;
        TestServer.RunUntil(() => screen.list.GetItemCount() > 10);
        Assert.Equal(("Anna", 180), (screen.list._dataList[0].n, screen.list._dataList[0].c));

        screen.tabs[2].button.Click();
        TestServer.RunUntil(() => screen.btnInvite.GameObject.Active);
        Assert.Equal(0, screen.list.GetItemCount());
    }

    [Fact]
    public void Tap_on_a_ship_in_the_own_player_card_makes_it_the_favourite()
    {
        foreach (int ship in new[] { 1, 4 })
            DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(ship), 1);
        Assert.Equal(4, FavouriteShip.Shown.Ship);
        DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(12), 1);
        // Other players see the ship from his home screen, even if he has not chosen a favourite.
        Assert.Equal((12, 0), PlayerLooks.ShownShip(OwnProfile.Create()));
        PopupManager.Instance.Show_Profile(OwnProfile.Create(), null, true);
        World.Tick();
        UIPlayerCard.Instance.shelves.Transform.Find("Ships/Things")!.Child(0).GameObject.Get<Button>()!.Click();
        Assert.Equal(1, FavouriteShip.Shown.Ship);
        Assert.Equal(1, OwnProfile.Create().fvShip);
    }

    [Fact]
    public void Wings_that_the_player_does_not_own_can_be_previewed_but_are_not_equipped()
    {
        ItemManager.SetSuperWing(2, 1);
        ItemManager.SetSuperWingUsing(2);
        PopupManager.Instance.Show_Profile(OwnProfile.Create(), null, true);
        World.Tick();
        UIPlayerCard card = UIPlayerCard.Instance;
        int[] seen =
        [
            .. new[] { 5, 2 }.Select(wing =>
            {
                card.shelves.Transform.Find("Wings/Things")!.Child(wing - 1).GameObject.Get<Button>()!.Click();
                Assert.Equal(2, ItemManager.GetSuperWingUsing());
                return int.Parse(card.wings.Sprite!.Name[^2..]);
            }),
        ];
        Assert.Equal([5, 2], seen);
    }

    [Theory]
    [InlineData(0, 2)]
    [InlineData(2, 0)]
    public void Ship_of_another_player_wears_his_costume_and_not_the_own_one(int own, int his)
    {
        ItemManager.SetShipCostumeUsing(2, own);
        MGShipSkin ship = MGShipSkin.ForMenu(2, 0, new GameObject("Card").Transform, his);
        Assert.Same(
            Sprite.Load(ShipLooks.SpriteOf(2), his == 0 ? null : Costumes.PaletteOf(his)),
            ship.body!.Find("Hull")!.GameObject.Get<SpriteRenderer>()!.Sprite
        );
    }

    [Fact]
    public void Tap_on_a_second_pilot_in_the_own_player_card_shows_the_level_of_that_pilot()
    {
        PilotManager.AddPilotEXP(7, PilotManager.GetPilotTotalExp(5), null);
        PilotManager.SetCoPilotUsing(1, 7);
        PopupManager.Instance.Show_Profile(OwnProfile.Create(), null, true);
        World.Tick();
        UIPlayerCard.Instance.shelves.Transform.Find("Pilots/Things")!.Child(0).GameObject.Get<Button>()!.Click();
        Assert.Contains("5/", UIPilotInfo.Instance.txtLevel.Value);
    }

    [Theory]
    [InlineData("DE", "flags/de")]
    [InlineData("", "flags/xx")]
    [InlineData("unknown", "flags/xx")]
    [InlineData("zz", "flags/xx")]
    public void Countries_without_a_flag_are_shown_as_a_globe(string country, string picture) =>
        Assert.Equal(picture, FlagManager.GetCountryFlag(country).Name);
}
