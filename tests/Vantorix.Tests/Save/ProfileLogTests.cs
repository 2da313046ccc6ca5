using Vantorix.Server;

namespace Vantorix.Tests;

public class ProfileLogTests
{
    [Fact]
    public void Changes_reach_the_server_once_and_in_order_also_after_a_restart_and_a_lost_server()
    {
        using TestServer server = new();
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.LEVEL, 5);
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

        // A second device of the same player begins its own count.
        UpdateProfileRequest other = new() { inst = "tablet", messages = [new() { m = "UseGiftCode", i = 1 }] };
        Assert.Equal(1, server.Ask<UpdateProfileResponse>("anna", other).last);
        other.inst = "phone";
        server.Ask<UpdateProfileResponse>("anna", other);
        server.Ask<UpdateProfileResponse>("anna", other);
        Assert.Equal(2, server.Find<ProfileLog>("anna")!.messages.Count);

        // Whoever has the count at the top sees by its colour that nothing arrives any more.
        Assert.True(UpdateProfileBehaviour.instance.CanUpload);
        server.Stop();
        TestServer.RunUntil(static () => !UpdateProfileBehaviour.instance.CanUpload);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Developers_also_see_what_earlier_runs_have_sent(bool isDeveloper)
    {
        using TestServer server = new();
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.LEVEL, 5);
        server.Connect();
        if (isDeveloper)
            MGDebugHotkey.Open();
        UpdateProfileBehaviour.instance.OnClaimGiftCode("FIRST", "token");
        UpdateProfileBehaviour.instance.TryUpload();
        TestServer.RunUntil(static () => UpdateProfileBehaviour.instance.Waiting == 0);
        World.Tick();
        MGEncryptedData.WriteBeforeQuit();
        TestProfile.Restart();
        Assert.Equal((0, isDeveloper), (UpdateProfileBehaviour.instance.Waiting, UpdateProfileBehaviour.instance.Recent.Exists(static line => line.v.Contains("FIRST"))));
    }

    /// <summary>Whoever helps a player finds each purchase in the log, whatever it was paid with.</summary>
    [Fact]
    public void Every_way_to_buy_leaves_its_line()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.LEVEL, 30);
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
            Assert.All(Fleet().Except(fleet), ship => Assert.Single(told, line => line.StartsWith("UnlockShipIap") && line.Contains($"\"st\":{ship},")));
        }
        static int[] Fleet() => [.. Enumerable.Range(1, GameNumbers.MAX_SHIP).Where(Ships.IsOwned)];
        DecodeData.Set(GAMESTATE.GOLD, 9000);
        Rewards.Grant(TypeRewardAll.TICKET_MINISHIP, 9, TransactionSource.Event, null);
        Rewards.Grant(TypeRewardAll.PIECE, 9, TransactionSource.Event, null);
        Rewards.Grant(TypeRewardAll.OVERLOAD_BALL, 9, TransactionSource.Event, null);
        Price[] prices = [new(Gold: 5), new(Crystals: 5), new(Pieces: 5), new(Tickets: 5), new(Orbs: 5), new(Stones: 1, StoneKind: 5)];
        foreach (Price price in prices)
        {
            string? token = null;
            string[] lines = Lines(() => token = Purchase.TryPay(price, Spending.Upgrade));
            Assert.True(token != null && lines.Count(line => line.Contains(token)) == 1, $"{price}: {string.Join('\n', lines)}");
        }
    }

    [Fact]
    public void What_support_sets_right_reaches_the_player_once()
    {
        using TestServer server = new();
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.LEVEL, 5);
        server.WriteSetting("ProfileLog", """{ "sOW": true, "sOWShip": true }""");
        server.Connect();
        (UpdateProfileBehaviour.config.sOW, UpdateProfileBehaviour.config.sOWShip) = (true, true);
        void Upload()
        {
            UpdateProfileBehaviour.instance.OnClaimGiftCode("CODE", "token");
            UpdateProfileBehaviour.instance.TryUpload();
            TestServer.RunUntil(static () => UpdateProfileBehaviour.instance.Waiting == 0);
        }
        Upload();
        string door = $"{Doors.Correction}?id={SyncUtils.GetDeviceId()}";
        byte[] totals = """{ "cr": 40, "tk": 7, "sl": [{ "s": 4, "se": 2 }], "rs": { "25": 3, "no": 1, "99999": 5 }, "xx": [] }"""u8.ToArray();
        Assert.True(server.Post(door, """{ "cr": 9 }"""u8.ToArray(), server.Owner).IsSuccessStatusCode);
        using StreamReader answer = new(server.Post(door, totals, server.Owner).Content.ReadAsStream());
        string words = answer.ReadToEnd();
        // The server's owner hears of what will not count.
        Assert.All(["""{ "cr": 9 }""", "left out: tk."], part => Assert.Contains(part, words));
        Upload();
        Assert.Equal((40, 0, 3, 2), (Rewards.Owned(TypeRewardAll.CRYSTAL), Rewards.Owned(TypeRewardAll.TICKET_MINISHIP), Rewards.Owned(TypeRewardAll.EPIC_CHEST), ItemManager.evolveLevel[3]));
        Assert.Contains("cr", Assert.Single(server.Find<ProfileLog>(SyncUtils.GetDeviceId())!.messages, static line => line.m == "Dif").v);
        Wallet.UpdateCrystal(5, CollectCrystal.Cho, "", true, "token", TransactionSource.ClanAid);
        Upload();
        Assert.Equal(45, Rewards.Owned(TypeRewardAll.CRYSTAL));

        // It was meant for that game, not for the next one, which has heard of none.
        MGEncryptedData.SetInt("profileCorrected", 0);
        Upload();
        Assert.Equal(45, Rewards.Owned(TypeRewardAll.CRYSTAL));
        Assert.True(server.Post(door, totals, server.Owner).IsSuccessStatusCode);
        UpdateProfileBehaviour.BeginAnew();
        Upload();
        Upload();
        Assert.Equal(45, Rewards.Owned(TypeRewardAll.CRYSTAL));
        Assert.True(server.Post(door, totals, server.Owner).IsSuccessStatusCode);
        Upload();
        Assert.Equal(40, Rewards.Owned(TypeRewardAll.CRYSTAL));

        // A game that has heard of some elsewhere, as another player or at another server, hears of the next one here.
        MGEncryptedData.SetInt("profileCorrected", 70);
        Upload();
        Assert.True(server.Post(door, """{ "cr": 60 }"""u8.ToArray(), server.Owner).IsSuccessStatusCode);
        Upload();
        Assert.Equal(60, Rewards.Owned(TypeRewardAll.CRYSTAL));
        Assert.True(server.Post(door, totals, server.Owner).IsSuccessStatusCode);
        Upload();

        // Where it is to stand beside what he has, it takes nothing from him.
        UpdateProfileBehaviour.config.sHW = false;
        Wallet.UpdateCrystal(5, CollectCrystal.Cho, "", true, "token", TransactionSource.ClanAid);
        Assert.True(server.Post(door, """{ "c": 2, "cr": 40, "vp": 7 }"""u8.ToArray(), server.Owner).IsSuccessStatusCode);
        Upload();
        Assert.Equal((5, 45, 0), (DecodeData.Get(GAMESTATE.LEVEL), Rewards.Owned(TypeRewardAll.CRYSTAL), Rewards.Owned(TypeRewardAll.VIP_POINT)));
        Assert.Equal([2, 40, 7], new[] { GAMESTATE.LEVEL, GAMESTATE.CRYSTAl, GAMESTATE.VIP_POINT }.Select(static key => DecodeData.Profile_Get(key, 1)));
    }

    [Fact]
    public void A_golden_ship_and_a_purchase_can_be_followed_from_their_chests_to_the_server()
    {
        using TestServer server = new();
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.LEVEL, 5);
        server.Connect();
        foreach (TypeRewardAll id in new[] { TypeRewardAll.HEXTECH_CHEST, TypeRewardAll.HEXTECH_KEY })
            Rewards.Grant(id, 20, TransactionSource.Event, "gift");
        while (!HextechWorkshop.CanBuild(0))
        {
            RewardList? found = HextechWorkshop.OpenChests();
            if (found == null)
                Rewards.Grant(HextechManager.GetShipPartEnum(1, 1 + Enumerable.Range(0, 8).First(static part => HextechManager.GetHextechPart(0, part, TypeHextechShip.GOLDEN) == 0), TypeHextechShip.GOLDEN), 1, TransactionSource.Event, "gift");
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

    /// <summary>Whoever has everything is described, and somebody new becomes the same by that description.</summary>
    [Fact]
    public void A_snapshot_can_be_written_back()
    {
        static Dictionary<string, string?> Describe() => ProfileTable.Snapshot().ToDictionary(static one => one.Name, static one => one.Value?.ToJsonString());
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.LEVEL, 42);
        foreach (TypeRewardAll id in Enum.GetValues<TypeRewardAll>().Where(static id => !id.ToString().StartsWith("RANDOM")))
            Rewards.Grant(id, 2, TransactionSource.Event, "all");
        Inventory.AddExpExpert(3, 700);
        Dictionary<string, string?> rich = Describe();

        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        ProfileCacheConfig open = new() { sOWTicket = true, sOWChest = true, sOWStone = true, sOWShip = true, sOWDrone = true, sOWStar = true, sOWExItem = true, sOWTalent = true, sOWPilot = true, sOWDGift = true };
        foreach ((string name, string? value) in rich)
            Assert.True(ProfileTable.Write(name, System.Text.Json.JsonDocument.Parse(value!).RootElement, open));
        Assert.Equal(rich, Describe());

        ProfileTable.Write("sl", System.Text.Json.JsonDocument.Parse("""[{ "s": 99 }, 5, { "s": 3, "sp": "x", "ss": 1, "xp": -1 }]""").RootElement, open);
        Assert.Equal(0, DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(3)));

        ProfileTable.Write("vc", System.Text.Json.JsonDocument.Parse("""[{ "vt": 2, "vw": 99999 }, { "vt": 3, "vw": -7 }, { "vt": 4, "vw": 9 }]""").RootElement, open);
        Assert.Equal([2, 1, 10], new[] { 2, 3, 4 }.Select(static kind => FreeToday.All[kind].Step()!.Value.Next));

        foreach ((string points, int vip) in new[] { ("60", 6), ("7", 3) })
        {
            ProfileTable.Write("vp", System.Text.Json.JsonDocument.Parse(points).RootElement, open);
            Assert.Equal(vip, ItemManager.vip);
        }
    }
}
