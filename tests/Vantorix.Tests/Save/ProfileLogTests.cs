using Vantorix.Server;

namespace Vantorix.Tests;

public class ProfileLogTests
{
    [Fact]
    public void Log_messages_reach_the_server_once_and_in_order_even_after_a_restart()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.LEVEL, 5);
        Wallet.UpdateCrystal(7, CollectCrystal.Cho, "", true, "token", TransactionSource.ClanAid);
        Assert.Equal(1, UpdateProfileBehaviour.instance.Waiting);
        World.Tick();
        MGEncryptedData.WriteBeforeQuit();
        TestProfile.Restart();
        Assert.Equal(1, UpdateProfileBehaviour.instance.Waiting);

        server.Connect();
        UpdateProfileBehaviour.instance.OnClaimGiftCode("FIRST", "token");
        UpdateProfileBehaviour.instance.TryUpload();
        TestServer.RunUntil(static () => UpdateProfileBehaviour.instance.Waiting == 0);
        UpdateProfileBehaviour.instance.OnClaimGiftCode("SECOND", "token");
        UpdateProfileBehaviour.instance.TryUpload();
        TestServer.RunUntil(static () => UpdateProfileBehaviour.instance.Waiting == 0);

        ProfileLog log = server.Find<ProfileLog>(SyncUtils.GetDeviceId())!;
        Assert.Equal(["ObtainCrystal", "UseGiftCode", "UseGiftCode"], log.messages.Select(static m => m.m));
        Assert.Equal([1, 2, 3], log.messages.Select(static m => m.i));
        Assert.Contains("\"am\":7", log.messages[0].v);

        // Each device of a player numbers its messages separately.
        UpdateProfileRequest other = new() { inst = "tablet", messages = [new() { m = "UseGiftCode", i = 1 }] };
        Assert.Equal(1, server.Ask<UpdateProfileResponse>("anna", other).last);
        other.inst = "phone";
        server.Ask<UpdateProfileResponse>("anna", other);
        server.Ask<UpdateProfileResponse>("anna", other);
        Assert.Equal(2, server.Find<ProfileLog>("anna")!.messages.Count);

        // The counter of unsent messages shows by its colour that nothing can be uploaded.
        Assert.True(UpdateProfileBehaviour.instance.CanUpload);
        server.Stop();
        TestServer.RunUntil(static () => !UpdateProfileBehaviour.instance.CanUpload);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Log_messages_of_earlier_runs_are_shown_only_to_developers(bool isDeveloper)
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.LEVEL, 5);
        server.Connect();
        if (isDeveloper)
            MGDebugHotkey.Open();
        UpdateProfileBehaviour.instance.OnClaimGiftCode("FIRST", "token");
        UpdateProfileBehaviour.instance.TryUpload();
        TestServer.RunUntil(static () => UpdateProfileBehaviour.instance.Waiting == 0);
        World.Tick();
        MGEncryptedData.WriteBeforeQuit();
        TestProfile.Restart();
        Assert.Equal(
            (0, isDeveloper),
            (
                UpdateProfileBehaviour.instance.Waiting,
                UpdateProfileBehaviour.instance.Recent.Exists(static line => line.v.Contains("FIRST"))
            )
        );
    }

    /// <summary>Support must find every purchase in the log, whatever it was paid with.</summary>
    [Fact]
    public void Every_purchase_is_logged_exactly_once()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.LEVEL, 30);
        string[] Lines(Action buy)
        {
            UpdateProfileBehaviour.instance.Recent.Clear();
            buy();
            return [.. UpdateProfileBehaviour.instance.Recent.Select(static line => line.m + " " + line.v)];
        }
        foreach (Product product in ProductCatalog.All)
        {
            if (ShopShelves.IsOwned(product))
                continue;
            DecodeData.Set("PlayMoneyDC", 1_000_000);
            int[] fleet = Fleet();
            string[] told = Lines(() => InAppManager.Pay(product));
            Assert.Single(told, line => line.StartsWith("IapDone") && line.Contains($"\"{product.Id}\""));
            Assert.All(
                Fleet().Except(fleet),
                ship =>
                    Assert.Single(told, line => line.StartsWith("UnlockShipIap") && line.Contains($"\"st\":{ship},"))
            );
        }
        static int[] Fleet() => [.. Enumerable.Range(1, GameNumbers.MAX_SHIP).Where(Ships.IsOwned)];
        DecodeData.Set(SaveKeys.GOLD, 9000);
        Rewards.Grant(TypeRewardAll.TICKET_MINISHIP, 9, TransactionSource.Event, null);
        Rewards.Grant(TypeRewardAll.PIECE, 9, TransactionSource.Event, null);
        Rewards.Grant(TypeRewardAll.OVERLOAD_BALL, 9, TransactionSource.Event, null);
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
            string[] lines = Lines(() => token = Purchase.TryPay(price, PaymentPurpose.Upgrade));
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
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.LEVEL, 5);
        server.WriteSetting("ProfileLog", """{ "sOW": true, "sOWShip": true }""");
        server.Connect();
        UpdateProfileBehaviour.config.sOW = true;
        UpdateProfileBehaviour.config.sOWShip = true;
        void Upload()
        {
            UpdateProfileBehaviour.instance.OnClaimGiftCode("CODE", "token");
            UpdateProfileBehaviour.instance.TryUpload();
            TestServer.RunUntil(static () => UpdateProfileBehaviour.instance.Waiting == 0);
        }
        Upload();
        string door = $"{Doors.Correction}?id={SyncUtils.GetDeviceId()}";
        byte[] totals =
            """{ "cr": 40, "tk": 7, "sl": [{ "s": 4, "se": 2 }], "rs": { "25": 3, "no": 1, "99999": 5 }, "xx": [] }"""u8.ToArray();
        Assert.True(server.Post(door, """{ "cr": 9 }"""u8.ToArray(), server.OwnerHeader).IsSuccessStatusCode);
        using StreamReader answer = new(server.Post(door, totals, server.OwnerHeader).Content.ReadAsStream());
        string words = answer.ReadToEnd();
        // The response tells the server's owner which values will be ignored.
        Assert.All(["""{ "cr": 9 }""", "left out: tk."], part => Assert.Contains(part, words));
        Upload();
        Assert.Equal(
            (40, 0, 3, 2),
            (
                Rewards.Owned(TypeRewardAll.CRYSTAL),
                Rewards.Owned(TypeRewardAll.TICKET_MINISHIP),
                Rewards.Owned(TypeRewardAll.EPIC_CHEST),
                ItemManager.evolveLevel[ShipIndex.Ship4]
            )
        );
        Assert.Contains(
            "cr",
            Assert.Single(server.Find<ProfileLog>(SyncUtils.GetDeviceId())!.messages, static line => line.m == "Dif").v
        );
        Wallet.UpdateCrystal(5, CollectCrystal.Cho, "", true, "token", TransactionSource.ClanAid);
        Upload();
        Assert.Equal(45, Rewards.Owned(TypeRewardAll.CRYSTAL));

        // A correction applies only to the save that it was made for, not to a new game, which has no correction number
        // yet.
        MGEncryptedData.SetInt("profileCorrected", 0);
        Upload();
        Assert.Equal(45, Rewards.Owned(TypeRewardAll.CRYSTAL));
        Assert.True(server.Post(door, totals, server.OwnerHeader).IsSuccessStatusCode);
        UpdateProfileBehaviour.DiscardCorrections();
        Upload();
        Upload();
        Assert.Equal(45, Rewards.Owned(TypeRewardAll.CRYSTAL));
        Assert.True(server.Post(door, totals, server.OwnerHeader).IsSuccessStatusCode);
        Upload();
        Assert.Equal(40, Rewards.Owned(TypeRewardAll.CRYSTAL));

        // A game that comes from another player or server may have a higher correction number. It must still get the
        // next correction here.
        MGEncryptedData.SetInt("profileCorrected", 70);
        Upload();
        Assert.True(server.Post(door, """{ "cr": 60 }"""u8.ToArray(), server.OwnerHeader).IsSuccessStatusCode);
        Upload();
        Assert.Equal(60, Rewards.Owned(TypeRewardAll.CRYSTAL));
        Assert.True(server.Post(door, totals, server.OwnerHeader).IsSuccessStatusCode);
        Upload();

        // With sHW off, a correction is stored separately and does not replace the player's own values.
        UpdateProfileBehaviour.config.sHW = false;
        Wallet.UpdateCrystal(5, CollectCrystal.Cho, "", true, "token", TransactionSource.ClanAid);
        Assert.True(
            server.Post(door, """{ "c": 2, "cr": 40, "vp": 7 }"""u8.ToArray(), server.OwnerHeader).IsSuccessStatusCode
        );
        Upload();
        Assert.Equal(
            (5, 45, 0),
            (
                DecodeData.Get(SaveKeys.LEVEL),
                Rewards.Owned(TypeRewardAll.CRYSTAL),
                Rewards.Owned(TypeRewardAll.VIP_POINT)
            )
        );
        Assert.Equal(
            [2, 40, 7],
            new[] { SaveKeys.LEVEL, SaveKeys.CRYSTAl, SaveKeys.VIP_POINT }.Select(static key =>
                DecodeData.Profile_Get(key, 1)
            )
        );
    }

    [Fact]
    public void Building_a_golden_ship_and_buying_crystals_are_logged_in_full()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.LEVEL, 5);
        server.Connect();
        foreach (TypeRewardAll id in new[] { TypeRewardAll.HEXTECH_CHEST, TypeRewardAll.HEXTECH_KEY })
            Rewards.Grant(id, 20, TransactionSource.Event, "gift");
        while (!HextechWorkshop.CanBuild(0))
        {
            RewardList? found = HextechWorkshop.OpenChests();
            if (found == null)
                Rewards.Grant(
                    HextechManager.GetShipPartEnum(
                        1,
                        1
                            + Enumerable
                                .Range(0, 8)
                                .First(static part =>
                                    HextechManager.GetHextechPart(0, part, TypeHextechShip.GOLDEN) == 0
                                ),
                        TypeHextechShip.GOLDEN
                    ),
                    1,
                    TransactionSource.Event,
                    "gift"
                );
        }
        Assert.True(HextechWorkshop.TryBuild(0));
        Assert.True(InAppManager.Pay(ProductCatalog.Find("crystal3")!).success);
        TestServer.RunUntil(static () =>
        {
            UpdateProfileBehaviour.instance.TryUpload();
            return UpdateProfileBehaviour.instance.Waiting == 0;
        });

        List<UpdateProfileMessage> log = server.Find<ProfileLog>(SyncUtils.GetDeviceId())!.messages;
        Assert.Equal((1, 1), (HextechWorkshop.Level(0), log.Count(static m => m.m == "OpenChestSS")));
        Assert.Equal(8, log.Count(static m => m.m == "HextechAddItem" && m.v.Contains("\"am\":-1,")));
        Assert.Single(log, static m => m.m == "HextechCraftShip");
        Assert.Contains("crystal3", Assert.Single(log, static m => m.m == "IapDone").v);
    }

    [Fact]
    public void Profile_snapshot_can_be_written_to_a_new_player()
    {
        static Dictionary<string, string?> Describe() =>
            ProfileTable.Snapshot().ToDictionary(static one => one.Name, static one => one.Value?.ToJsonString());
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.LEVEL, 42);
        foreach (
            TypeRewardAll id in Enum.GetValues<TypeRewardAll>().Where(static id => !id.ToString().StartsWith("RANDOM"))
        )
            Rewards.Grant(id, 2, TransactionSource.Event, "all");
        Inventory.AddExpExpert(3, 700);
        Dictionary<string, string?> rich = Describe();

        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ProfileCacheConfig open = new()
        {
            sOWTicket = true,
            sOWChest = true,
            sOWStone = true,
            sOWShip = true,
            sOWDrone = true,
            sOWStar = true,
            sOWExItem = true,
            sOWTalent = true,
            sOWPilot = true,
            sOWDGift = true,
        };
        foreach ((string name, string? value) in rich)
            Assert.True(ProfileTable.Write(name, System.Text.Json.JsonDocument.Parse(value!).RootElement, open));
        Assert.Equal(rich, Describe());

        ProfileTable.Write(
            "sl",
            System
                .Text.Json.JsonDocument.Parse("""[{ "s": 99 }, 5, { "s": 3, "sp": "x", "ss": 1, "xp": -1 }]""")
                .RootElement,
            open
        );
        Assert.Equal(0, DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(3)));

        ProfileTable.Write(
            "vc",
            System
                .Text.Json.JsonDocument.Parse(
                    """[{ "vt": 2, "vw": 99999 }, { "vt": 3, "vw": -7 }, { "vt": 4, "vw": 9 }]"""
                )
                .RootElement,
            open
        );
        Assert.Equal([2, 1, 10], new[] { 2, 3, 4 }.Select(static kind => FreeToday.All[kind].Step()!.Value.Next));

        foreach ((string points, int vip) in new[] { ("60", 6), ("7", 3) })
        {
            ProfileTable.Write("vp", System.Text.Json.JsonDocument.Parse(points).RootElement, open);
            Assert.Equal(vip, ItemManager.vip);
        }
    }
}
