/*
 * Tests what a player's profile reveals and how player cards, the leaderboard and ship pictures
 * show it. OwnProfile.Create builds the profile from the saved state, so the tests first set what
 * the player owns or wears and create the profile afterwards. Tests of other players put a card on
 * a TestServer before the game connects, and then run the game until the answer is shown. Tests of
 * the own card open it, run a frame, and click tiles that they find by their path and position.
 */
using System.Reflection;
using System.Text.Json;

namespace Vantorix.Tests;

public class ProfileTests : GameTest
{
    [Fact]
    public void Other_players_see_which_ships_a_player_owns_and_their_best_skins()
    {
        const int GoldenShip = 7;
        // Maps each owned ship to its best skin, where 0 means that it has none. The keys must
        // ascend, since the comparison below goes through the ships in order.
        Dictionary<int, int> skinsByShip = new()
        {
            [1] = 0,
            [4] = 2,
            [GoldenShip] = 0,
            [10] = 1,
            [11] = 0,
            [12] = 1,
        };
        foreach ((int ship, int bestSkin) in skinsByShip)
        {
            ProtectedData.Set(Ships.GetOwnedKey(ship), 1);
            // The lesser skins are owned too, so the profile has to pick the best one: ship 4 has
            // skins 1 and 2 and must appear with 2.
            for (int skin = 1; skin <= bestSkin; skin++)
                ProtectedData.Set($"{SaveKeys.ShipSkinOwned}{ship}{skin}", 1);
        }
        GoldenShipStock.SetShipLevel(GoldenShip, 1);
        PlayerProfile profile = OwnProfile.Create();
        // The actual side goes through all ships, so one that is wrongly reported as owned fails
        // the test as well.
        Assert.Equal(
            skinsByShip.Select(static entry =>
                (entry.Key, entry.Key == GoldenShip ? "golden" : ShipLooks.GetPalette(entry.Value))
            ),
            Enumerable
                .Range(1, GameNumbers.ShipCount)
                .Where(ship => PlayerLooks.HasShip(profile, ship))
                .Select(ship => (ship, PlayerLooks.GetShipPalette(profile, ship)))
        );
    }

    [Fact]
    public void Tap_on_a_player_opens_his_card_unless_the_server_does_not_know_him()
    {
        using TestServer server = new();
        // The card has markup in its name, no evolve levels and a far too high ship number, and
        // must open all the same.
        server.SetCard(
            "anna",
            new()
            {
                Name = "Anna <b>",
                CampaignLevel = 12,
                FavouriteShip = 99,
                EvolveLevels = [],
                CountryCode = "de",
            }
        );
        server.Connect();

        PlayerCardLoader.OpenCard("nobody");
        // The end of waiting is the sign that the server has answered. No card may follow for an
        // unknown player.
        TestServer.RunUntil(static () => !WaitingPopup.HasInstance);
        Assert.False(PlayerCardPopup.HasInstance);

        // The server's owner can disable player cards in some places only.
        OperatorRules.Current.AreOtherClanCardsClosed = true;
        PlayerCardLoader.OpenCard("anna", PlayerCardPlace.OtherClan);
        // Checked without running a frame: where cards are closed, not even the waiting popup
        // appears.
        Assert.False(WaitingPopup.HasInstance);
        PlayerCardLoader.OpenCard("anna", PlayerCardPlace.OwnClan);
        TestServer.RunUntil(static () => PlayerCardPopup.HasInstance);
        PlayerCardPopup card = PlayerCardPopup.Instance;
        // The angle brackets are taken out of the name, so it cannot format the text.
        Assert.Equal(("Anna b", "12"), (card.NameText.Value, card.CampaignLevelText.Value));
        // A dash would mean that the player has no place in the world ranking.
        Assert.NotEqual("–", card.GlobalPlaceText.Value);
    }

    /// <summary>
    /// A full squad starts by itself, even while a member signs in as another player or is called to a match.
    /// </summary>
    [Theory]
    [InlineData("Home", true)]
    [InlineData(SurvivalRace.LobbyScene, false)]
    [InlineData(SurvivalRace.WaitingRoomScene, false)]
    public void Player_card_has_no_buttons_that_lead_away_from_a_squad(string scene, bool leadsOn)
    {
        // Matches must be unlocked, or the match button could be missing for a reason other than
        // the scene.
        ProtectedData.Set(SaveKeys.CampaignLevel, GameRelease.PvpUnlockLevel);
        Scenes.Load(scene);
        World.RunFrame();
        PlayerCardLoader.OpenCard(PlayerSession.PlayerId);
        PlayerCardPopup card = PlayerCardPopup.Instance;
        // The own card must open in every scene without leaving it. Only the buttons for the
        // account and the VIP status depend on the scene.
        Assert.Equal(
            (scene, true, leadsOn, leadsOn),
            (
                Scenes.ActiveName,
                card.IsShown,
                card.AccountButton.GameObject.IsActive,
                card.VipImage.Get<Button>()!.Enabled
            )
        );
        // The same popup now shows another player. Following leads nowhere else, so that button
        // stays even in a squad's scenes.
        PopupManager.Instance.ShowPlayerCard(new PlayerProfile { Id = "anna" }, null, false);
        Assert.Equal(
            (true, leadsOn, leadsOn),
            (
                card.FollowToggleButton.GameObject.IsActive,
                card.MatchButton.GameObject.IsActive,
                card.WriteButton.GameObject.IsActive
            )
        );
    }

    /// <summary>What the server fills in, or what the advanced player of the test has not achieved either.</summary>
    static readonly string[] UncomparedParts =
    [
        nameof(PlayerProfile.Id),
        nameof(PlayerProfile.IsSignedIn),
        nameof(PlayerProfile.HasTitle),
        nameof(PlayerProfile.Title),
        nameof(PlayerProfile.LastSeasonTitle),
        nameof(PlayerProfile.LeaderboardScore),
        nameof(PlayerProfile.BestScoreDaysTo2020),
    ];

    /// <summary>Every other part of the profile differs from that of a beginner.</summary>
    [Fact]
    public void Other_players_see_everything_that_an_advanced_player_has()
    {
        // Must be read before anything is changed, as it is what the advanced player is compared
        // with.
        string[] beginner = Read();
        // Finds the keys by reflection, so a new one is set without a change here. The cast
        // requires that the constants are strings.
        foreach (FieldInfo key in typeof(SaveKeys).GetFields().Where(static key => key.IsLiteral))
            ProtectedData.Set((string)key.GetValue(null)!, 3);
        RecordedPlayer.Veteran.Prepare();
        ProgressStore.SetPlayerName("Anna");
        OwnClan.Store("Comets", 3);
        Countries.SaveOwnCode("it");
        Avatars.ChosenAvatar = 3;
        EndlessProgress.AdvanceStage();
        TestBattle.EquipExpertItem(ExpertItemId.Amplifier);
        EquippedLooks.SetSkin(2, 1);
        FavouriteShip.Choose(2);
        PlayerHangar.SetEquippedCostume(1, 1);
        PilotManager.AddExperience(7, PilotManager.GetExperienceForLevel(5), null);
        PilotManager.SetCaptain(7);
        PilotManager.SetCoPilot(1, 8);
        PilotManager.SetCoPilot(2, 9);
        // Each part is a field's name and its value as JSON, so a part found in both lists did not
        // change. The name before the first space is looked up among the exceptions. A new field
        // of the profile fails here until the steps above change it or it is listed as an
        // exception.
        string[] same =
        [
            .. Read().Intersect(beginner).Where(static part => !UncomparedParts.Contains(part.Split(' ')[0])),
        ];
        Assert.True(same.Length == 0, string.Join('\n', same));

        static string[] Read() =>
            [
                .. typeof(PlayerProfile)
                    .GetFields()
                    .Select(static field =>
                        $"{field.Name} {JsonSerializer.Serialize(field.GetValue(OwnProfile.Create()))}"
                    ),
            ];
    }

    [Fact]
    public void Leaderboard_shows_the_top_player_and_an_invite_button_if_there_are_no_friends()
    {
        using TestServer server = new();
        server.SetCard(
            "anna",
            new()
            {
                Name = "Anna",
                CampaignLevel = 180,
                Stars = 540,
            }
        );
        server.Connect();
        Scenes.Load("LeaderboardList");
        World.RunFrame();

        LeaderboardListScreen screen = GameObject.FindFirst<LeaderboardListScreen>()!;
        // Only anna's card was set up by the test; the server supplies the other entries.
        TestServer.RunUntil(() => screen.List.GetEntryCount() > 10);
        Assert.Equal(("Anna", 180), (screen.List.Entries[0].Name, screen.List.Entries[0].CampaignLevel));

        screen.Tabs[2].Button.Click();
        TestServer.RunUntil(() => screen.InviteButton.GameObject.IsActive);
        Assert.Equal(0, screen.List.GetEntryCount());
        // Following needs the social connection, which is logged in separately from the server
        // that fills the list.
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        SocialConnection.Instance.Follow(Vantorix.Server.SimulatedPlayer.CreateId(5), static _ => { });
        // Following one player takes the list from no entries to two, not one.
        TestServer.RunUntil(() => screen.List.GetEntryCount() == 2);
    }

    [Fact]
    public void Tap_on_a_ship_in_the_own_player_card_makes_it_the_favourite()
    {
        foreach (int ship in new[] { 1, 4 })
            ProtectedData.Set(Ships.GetOwnedKey(ship), 1);
        // Nothing has been chosen yet, so the highest of the owned ships 1 and 4 is shown. With
        // ship 12 it becomes 12.
        Assert.Equal(4, FavouriteShip.Shown.Ship);
        ProtectedData.Set(Ships.GetOwnedKey(12), 1);
        // Other players see the ship from his home screen, even if he has not chosen a favourite.
        Assert.Equal((12, 0), PlayerLooks.GetShownShip(OwnProfile.Create()));
        PopupManager.Instance.ShowPlayerCard(OwnProfile.Create(), null, true);
        World.RunFrame();
        // Tiles are found by position; the first one belongs to ship 1.
        PlayerCardPopup.Instance.Shelves.Transform.Find("Ships/Tiles")!.GetChild(0).GameObject.Get<Button>()!.Click();
        Assert.Equal(1, FavouriteShip.Shown.Ship);
        World.RunFrame();
        // Exactly one tile may be marked, so the mark must have left the ship that was shown
        // before.
        CollectionTile chosen = Assert.Single(
            PlayerCardPopup.Instance.Shelves.Transform.Find("Ships")!.GameObject.GetAllInChildren<CollectionTile>(),
            static tile => tile.ChosenMark.IsActive
        );
        Assert.Equal("Tile1", chosen.GameObject.Name);
        Assert.Equal(1, OwnProfile.Create().FavouriteShip);
    }

    [Fact]
    public void Wings_that_the_player_does_not_own_can_be_previewed_but_are_not_equipped()
    {
        PlayerHangar.SetWingOwned(2, true);
        EquippedLooks.SetWing(2);
        PopupManager.Instance.ShowPlayerCard(OwnProfile.Create(), null, true);
        World.RunFrame();
        PlayerCardPopup card = PlayerCardPopup.Instance;
        // Wings 5 are not owned and come first, so the second tap also shows that the preview
        // returns to the equipped ones. Tiles count from 0, hence the subtraction.
        int[] seen =
        [
            .. new[] { 5, 2 }.Select(wing =>
            {
                card.Shelves.Transform.Find("Wings/Tiles")!.GetChild(wing - 1).GameObject.Get<Button>()!.Click();
                Assert.Equal(2, EquippedLooks.GetWing());
                // The number of the wings is read from the last two characters of the picture's
                // name.
                return int.Parse(card.WingsImage.Sprite!.Name[^2..]);
            }),
        ];
        Assert.Equal([5, 2], seen);
    }

    [Theory]
    [InlineData(0, 2)]
    [InlineData(2, 0)]
    public void Ship_of_another_player_wears_his_costume_and_not_the_own_one(int own, int his)
    {
        // In one case only he wears a costume, in the other only the player does, so mixing up the
        // two shows either way.
        PlayerHangar.SetEquippedCostume(2, own);
        ShipSkin ship = ShipSkin.CreateForMenu(2, 0, new GameObject("Card").Transform, his);
        // Costume 0 means none and needs no palette. Comparing by identity works because loading
        // the same picture with the same palette gives the same object.
        Assert.Same(
            Sprite.Load(ShipLooks.GetSpriteName(2), his == 0 ? null : Costumes.GetPalette(his)),
            ship.Body!.Find("Hull")!.GameObject.Get<SpriteRenderer>()!.Sprite
        );
    }

    [Fact]
    public void Tap_on_a_second_pilot_in_the_own_player_card_shows_the_level_of_that_pilot()
    {
        // Gives pilot 7 exactly the experience for level 5, which the details must show after the
        // tap.
        PilotManager.AddExperience(7, PilotManager.GetExperienceForLevel(5), null);
        PilotManager.SetCoPilot(1, 7);
        PopupManager.Instance.ShowPlayerCard(OwnProfile.Create(), null, true);
        World.RunFrame();
        PlayerCardPopup.Instance.Shelves.Transform.Find("Pilots/Tiles")!.GetChild(0).GameObject.Get<Button>()!.Click();
        Assert.Contains("5/", PilotDetailsPopup.Instance.LevelText.Value);
    }

    /// <summary>
    /// Capital letters are accepted, while an empty, malformed or unassigned code leads to the
    /// globe and not to an error.
    /// </summary>
    [Theory]
    [InlineData("DE", "flags/de")]
    [InlineData("", "flags/xx")]
    [InlineData("unknown", "flags/xx")]
    [InlineData("zz", "flags/xx")]
    public void Countries_without_a_flag_are_shown_as_a_globe(string country, string picture) =>
        Assert.Equal(picture, Countries.GetFlag(country).Name);
}
