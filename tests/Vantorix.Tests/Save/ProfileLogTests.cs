using Vantorix.Server;

namespace Vantorix.Tests;

public class ProfileLogTests : GameTest
{
    [Fact]
    public void Log_messages_reach_the_server_once_and_in_order_even_after_a_restart()
    {
        using TestServer server = new();
        ProtectedData.Set(SaveKeys.CampaignLevel, 5);
        Wallet.EarnCrystals(7, CrystalSource.Cho, "", true, "token", TransactionSource.ClanAid);
        Assert.Equal(1, ProfileChangeLog.Instance.PendingCount);
        World.RunFrame();
        SaveData.WriteBeforeQuit();
        TestProfile.Restart();
        Assert.Equal(1, ProfileChangeLog.Instance.PendingCount);

        server.Connect();
        ProfileChangeLog.Instance.LogGiftCode("FIRST", "token");
        ProfileChangeLog.Instance.TryUpload();
        TestServer.RunUntil(static () => ProfileChangeLog.Instance.PendingCount == 0);
        ProfileChangeLog.Instance.LogGiftCode("SECOND", "token");
        ProfileChangeLog.Instance.TryUpload();
        TestServer.RunUntil(static () => ProfileChangeLog.Instance.PendingCount == 0);

        ProfileLog log = server.Find<ProfileLog>(ServerIdentity.GetDeviceId())!;
        Assert.Equal(["ObtainCrystal", "UseGiftCode", "UseGiftCode"], log.Changes.Select(static m => m.Kind));
        Assert.Equal([1, 2, 3], log.Changes.Select(static m => m.SequenceNumber));
        Assert.Contains("\"am\":7", log.Changes[0].DetailsJson);

        // Each device of a player numbers its messages separately.
        UploadProfileChangesRequest other = new()
        {
            InstallationId = "tablet",
            Changes = [new() { Kind = "UseGiftCode", SequenceNumber = 1 }],
        };
        Assert.Equal(1, server.Ask<UploadProfileChangesResponse>("anna", other).LastReceivedChange);
        other.InstallationId = "phone";
        server.Ask<UploadProfileChangesResponse>("anna", other);
        server.Ask<UploadProfileChangesResponse>("anna", other);
        Assert.Equal(2, server.Find<ProfileLog>("anna")!.Changes.Count);

        // The counter of unsent messages shows by its colour that nothing can be uploaded.
        Assert.True(ProfileChangeLog.Instance.CanUpload);
        server.Stop();
        TestServer.RunUntil(static () => !ProfileChangeLog.Instance.CanUpload);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Log_messages_of_earlier_runs_are_shown_only_to_developers(bool isDeveloper)
    {
        using TestServer server = new();
        ProtectedData.Set(SaveKeys.CampaignLevel, 5);
        server.Connect();
        if (isDeveloper)
            DevPanel.Open();
        ProfileChangeLog.Instance.LogGiftCode("FIRST", "token");
        ProfileChangeLog.Instance.TryUpload();
        TestServer.RunUntil(static () => ProfileChangeLog.Instance.PendingCount == 0);
        World.RunFrame();
        SaveData.WriteBeforeQuit();
        TestProfile.Restart();
        Assert.Equal(
            (0, isDeveloper),
            (
                ProfileChangeLog.Instance.PendingCount,
                ProfileChangeLog.Instance.RecentChanges.Exists(static line => line.DetailsJson.Contains("FIRST"))
            )
        );
    }

    /// <summary>Support must find every purchase in the log, whatever it was paid with.</summary>
    [Fact]
    public void Every_purchase_is_logged_exactly_once()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        string[] Lines(Action buy)
        {
            ProfileChangeLog.Instance.RecentChanges.Clear();
            buy();
            return
            [
                .. ProfileChangeLog.Instance.RecentChanges.Select(static line => line.Kind + " " + line.DetailsJson),
            ];
        }
        foreach (Product product in ProductCatalog.All)
        {
            if (ShopContents.IsOwned(product))
                continue;
            ProtectedData.Set("PlayMoneyDC", 1_000_000);
            int[] fleet = Fleet();
            string[] told = Lines(() => ProductStore.PayAndGrant(product));
            Assert.Single(told, line => line.StartsWith("IapDone") && line.Contains($"\"{product.Id}\""));
            Assert.All(
                Fleet().Except(fleet),
                ship =>
                    Assert.Single(told, line => line.StartsWith("UnlockShipIap") && line.Contains($"\"st\":{ship},"))
            );
        }
        static int[] Fleet() => [.. Enumerable.Range(1, GameNumbers.ShipCount).Where(Ships.IsOwned)];
        ProtectedData.Set(SaveKeys.Gold, 9000);
        Rewards.Grant(RewardType.DroneTicket, 9, TransactionSource.Event, null);
        Rewards.Grant(RewardType.ShipPiece, 9, TransactionSource.Event, null);
        Rewards.Grant(RewardType.OverloadOrb, 9, TransactionSource.Event, null);
        Price[] prices =
        [
            new(Gold: 5),
            new(Crystals: 5),
            new(Pieces: 5),
            new(Tickets: 5),
            new(Orbs: 5),
            new(Stones: 1, StoneKind: 5),
        ];
        foreach (Price price in prices)
        {
            string? token = null;
            string[] lines = Lines(() => token = Purchase.TryPay(price, PaymentPurpose.ShipUpgrade));
            Assert.True(
                token != null && lines.Count(line => line.Contains(token)) == 1,
                $"{price}: {string.Join('\n', lines)}"
            );
        }
    }

    [Fact]
    public void Correction_by_support_is_applied_to_the_player_once()
    {
        using TestServer server = new();
        ProtectedData.Set(SaveKeys.CampaignLevel, 5);
        server.WriteSetting("ProfileLog", """{ "sOW": true, "sOWShip": true }""");
        server.Connect();
        OperatorRules.Current.CanServerCorrect = true;
        OperatorRules.Current.CanCorrectShips = true;
        void Upload()
        {
            ProfileChangeLog.Instance.LogGiftCode("CODE", "token");
            ProfileChangeLog.Instance.TryUpload();
            TestServer.RunUntil(static () => ProfileChangeLog.Instance.PendingCount == 0);
        }
        Upload();
        string door = $"{ServerEndpoints.Correction}?id={ServerIdentity.GetDeviceId()}";
        const string Totals =
            """{ "cr": 40, "tk": 7, "sl": [{ "s": 4, "se": 2 }], "rs": { "25": 3, "no": 1, "99999": 5 }, "xx": [] }""";
        Assert.StartsWith("200", server.SendAsOperator(door, """{ "cr": 9 }"""));
        string words = server.SendAsOperator(door, Totals);
        // The response tells the server's owner which values will be ignored.
        Assert.All(["""{ "cr": 9 }""", "left out: tk."], part => Assert.Contains(part, words));
        Upload();
        Assert.Equal(
            (40, 0, 3, 2),
            (
                Rewards.GetOwnedAmount(RewardType.Crystal),
                Rewards.GetOwnedAmount(RewardType.DroneTicket),
                Rewards.GetOwnedAmount(RewardType.EpicChest),
                BattleEquipment.EvolveStages[4]
            )
        );
        Assert.Contains(
            "cr",
            Assert
                .Single(
                    server.Find<ProfileLog>(ServerIdentity.GetDeviceId())!.Changes,
                    static line => line.Kind == "Dif"
                )
                .DetailsJson
        );
        Wallet.EarnCrystals(5, CrystalSource.Cho, "", true, "token", TransactionSource.ClanAid);
        Upload();
        Assert.Equal(45, Rewards.GetOwnedAmount(RewardType.Crystal));

        // A correction applies only to the save that it was made for, not to a new game, which has no correction number
        // yet.
        SaveData.SetInt("profileCorrected", 0);
        Upload();
        Assert.Equal(45, Rewards.GetOwnedAmount(RewardType.Crystal));
        Assert.StartsWith("200", server.SendAsOperator(door, Totals));
        ProfileCorrections.DiscardAll();
        Upload();
        Upload();
        Assert.Equal(45, Rewards.GetOwnedAmount(RewardType.Crystal));
        Assert.StartsWith("200", server.SendAsOperator(door, Totals));
        Upload();
        Assert.Equal(40, Rewards.GetOwnedAmount(RewardType.Crystal));

        // A game that comes from another player or server may have a higher correction number. It must still get the
        // next correction here.
        SaveData.SetInt("profileCorrected", 70);
        Upload();
        Assert.StartsWith("200", server.SendAsOperator(door, """{ "cr": 60 }"""));
        Upload();
        Assert.Equal(60, Rewards.GetOwnedAmount(RewardType.Crystal));
        Assert.StartsWith("200", server.SendAsOperator(door, Totals));
        Upload();

        // With ShouldReplaceLocalValues off, a correction is stored separately and does not replace the player's own
        // values.
        OperatorRules.Current.ShouldReplaceLocalValues = false;
        Wallet.EarnCrystals(5, CrystalSource.Cho, "", true, "token", TransactionSource.ClanAid);
        Assert.StartsWith("200", server.SendAsOperator(door, """{ "c": 2, "cr": 40, "vp": 7 }"""));
        Upload();
        Assert.Equal(
            (5, 45, 0),
            (
                ProtectedData.Get(SaveKeys.CampaignLevel),
                Rewards.GetOwnedAmount(RewardType.Crystal),
                Rewards.GetOwnedAmount(RewardType.VipPoint)
            )
        );
        Assert.Equal(
            [2, 40, 7],
            new[] { SaveKeys.CampaignLevel, SaveKeys.Crystals, SaveKeys.VipPoints }.Select(
                ProtectedData.GetServerCopyOrOwn
            )
        );
    }

    [Fact]
    public void Golden_ships_chests_and_purchases_are_logged_in_full()
    {
        using TestServer server = new();
        ProtectedData.Set(SaveKeys.CampaignLevel, 5);
        server.Connect();
        foreach (RewardType id in new[] { RewardType.GoldenChest, RewardType.GoldenKey })
            Rewards.Grant(id, 20, TransactionSource.Event, "gift");
        while (!GoldenShipWorkshop.CanBuild(1))
        {
            RewardList? found = GoldenShipWorkshop.OpenChests();
            if (found == null)
                Rewards.Grant(
                    NumberedRewards.FindGoldenShipPart(
                        1,
                        Enumerable.Range(1, 8).First(static part => GoldenShipStock.GetOwnedPartCount(1, part) == 0)
                    ),
                    1,
                    TransactionSource.Event,
                    "gift"
                );
        }
        Assert.True(GoldenShipWorkshop.TryBuild(1));
        Chests.OpenFree(ChestType.NormalChest);
        TestStore.Buy("crystal3");
        TestServer.RunUntil(static () =>
        {
            ProfileChangeLog.Instance.TryUpload();
            return ProfileChangeLog.Instance.PendingCount == 0;
        });

        List<ProfileChange> log = server.Find<ProfileLog>(ServerIdentity.GetDeviceId())!.Changes;
        Assert.Equal((1, 1), (GoldenShipWorkshop.GetLevel(1), log.Count(static m => m.Kind == "OpenChestSS")));
        Assert.Equal(8, log.Count(static m => m.Kind == "HextechAddItem" && m.DetailsJson.Contains("\"am\":-1,")));
        ProfileChange built = Assert.Single(log, static m => m.Kind == "HextechCraftShip");
        Assert.Equal(
            "ship " + GameNames.GetShipName(1),
            ChangeFormatter
                .Describe(built.Kind, System.Text.Json.JsonDocument.Parse(built.DetailsJson).RootElement)
                .Split(", ")[0]
        );
        Assert.Single(log, static m => m.Kind == "OpenChest");
        Assert.Contains("crystal3", Assert.Single(log, static m => m.Kind == "IapDone").DetailsJson);
    }

    [Fact]
    public void Profile_snapshot_can_be_written_to_a_new_player()
    {
        static Dictionary<string, string?> Describe() =>
            ProfileTable.CreateSnapshot().ToDictionary(static one => one.Name, static one => one.Value?.ToJsonString());
        TestProfile.CreatePlayer();
        ProtectedData.Set(SaveKeys.CampaignLevel, 42);
        foreach (RewardType id in Enum.GetValues<RewardType>().Where(static id => !id.ToString().StartsWith("Random")))
            Rewards.Grant(id, 2, TransactionSource.Event, "all");
        Inventory.AddBattleExperience(3, 700);
        Dictionary<string, string?> rich = Describe();

        TestProfile.CreatePlayer();
        PlayerRules open = new()
        {
            CanCorrectTickets = true,
            CanCorrectChests = true,
            CanCorrectStones = true,
            CanCorrectShips = true,
            CanCorrectDrones = true,
            CanCorrectStars = true,
            CanCorrectExpertItems = true,
            CanCorrectTalents = true,
            CanCorrectPilots = true,
            CanCorrectDailyGifts = true,
        };
        foreach ((string name, string? value) in rich)
            Assert.True(
                ProfileTable.ApplyCorrection(name, System.Text.Json.JsonDocument.Parse(value!).RootElement, open)
            );
        Assert.Equal(rich, Describe());

        ProfileTable.ApplyCorrection(
            "sl",
            System
                .Text.Json.JsonDocument.Parse("""[{ "s": 99 }, 5, { "s": 3, "sp": "x", "ss": 1, "xp": -1 }]""")
                .RootElement,
            open
        );
        Assert.Equal(0, ProtectedData.Get(Ships.GetOwnedKey(3)));

        ProfileTable.ApplyCorrection(
            "vc",
            System
                .Text.Json.JsonDocument.Parse(
                    """[{ "vt": 2, "vw": 99999 }, { "vt": 3, "vw": -7 }, { "vt": 4, "vw": 9 }]"""
                )
                .RootElement,
            open
        );
        Assert.Equal(
            [2, 1, 10],
            new[] { 2, 3, 4 }.Select(static kind => DailyFreeRewards.All[kind].NextClaim()!.Value.Number)
        );

        foreach ((string points, int vip) in new[] { ("60", 6), ("7", 3) })
        {
            ProfileTable.ApplyCorrection("vp", System.Text.Json.JsonDocument.Parse(points).RootElement, open);
            Assert.Equal(vip, VipStatus.Level);
        }
    }
}
