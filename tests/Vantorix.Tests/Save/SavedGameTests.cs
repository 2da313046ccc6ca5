using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Tests;

/// <summary>Tests of what a saved game contains, and of how it is loaded.</summary>
public class SavedGameTests : GameTest
{
    /// <summary>
    /// An older version on another device would lose new members, and the end of a longer list. New values need no
    /// member: each is saved with its key, and all versions keep it.
    /// </summary>
    [Fact]
    public void Members_of_a_saved_game_never_change()
    {
        string table = Assets.ReadText("Tables/SaveRecord")!;
        IEnumerable<string> members = table.Split("\nwon members ")[0].Split('\n').Where(static line => line[0] != '#');
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', members)));
        Assert.Equal("8FF77290709A11FC", Convert.ToHexString(hash)[..16]);
    }

    /// <summary>Other versions and the server find the values of a list by their positions.</summary>
    [Theory]
    [InlineData("timeSale", "TimeSale ")]
    [InlineData("ownedShips", "SpaceShip7,SpaceShip8,SpaceShipNew9,SpaceShip10,SpaceShip11")]
    [InlineData("skills", "Skin11,Skin12,Skin13,Skin21,Skin22")]
    public void Lists_of_a_saved_game_keep_their_order(string member, string keys)
    {
        string all = string.Join(
            ',',
            Array.Find(SavedGameLayout.Members, candidate => candidate.Name == member)!.StoreKeys
        );
        Assert.Contains(keys, all);
    }

    /// <summary>
    /// A player who has bought, received and visited everything moves to another device. Only values that belong to the
    /// device stay behind.
    /// </summary>
    [Fact]
    public void Saved_game_transfers_every_value_to_another_device()
    {
        StoredProgress.BecomeRich();
        foreach (Product product in ProductCatalog.All)
        {
            ProtectedData.Set(PlayMoney.BalanceKey, product.PriceInCents);
            ProductStore.PayAndGrant(product, 0);
        }
        RewardList gifts = new();
        foreach (RewardType id in Enum.GetValues<RewardType>())
            gifts.Grant(id, 3, TransactionSource.Event);
        PlayerProgress saved = PlayerProgress.Parse(ProgressStore.ReadProgress().ToJson())!;
        Dictionary<string, string> before = StoredProgress.Read();

        TestProfile.CreatePlayer();
        ProgressStore.ReplaceProgress(saved);
        Dictionary<string, string> after = StoredProgress.Read();
        Assert.InRange(before.Count, 1000, int.MaxValue);
        Assert.Empty(
            before
                .Where(entry => after.GetValueOrDefault(entry.Key) != entry.Value)
                .Select(entry => $"{entry.Key}: {entry.Value} became {after.GetValueOrDefault(entry.Key)}")
        );
    }

    [Fact]
    public void Loading_a_save_restores_every_value_and_resets_those_it_does_not_contain()
    {
        string[] keys =
        [
            .. SavedGameLayout
                .Members.Where(static member => member.Kind == typeof(int))
                .SelectMany(static member => member.StoreKeys)
                // The combat power is calculated anew.
                .Where(static key => !SavedGameLayout.IsDeviceKey(key) && key != SaveKeys.CombatPower)
                .Distinct(),
        ];
        for (int i = 0; i < keys.Length; i++)
            SaveData.OpenStore!.IntByKey[keys[i]] = i + 2;
        PlayerProgress saved = PlayerProgress.Parse(ProgressStore.ReadProgress().ToJson())!;

        TestProfile.CreatePlayer();
        const string UnlistedKey = "A key that no table knows";
        const string DeviceKey = "spw_me";
        SaveData.SetInt(UnlistedKey, 5);
        SaveData.SetInt(DeviceKey, 5);
        ProgressStore.ReplaceProgress(saved);
        Assert.Equal((0, 5), (SaveData.GetInt(UnlistedKey), SaveData.GetInt(DeviceKey)));
        Assert.Equal("", string.Join(", ", keys.Where((key, index) => SaveData.GetInt(key) != index + 2)));

        ProgressStore.ReplaceProgress(PlayerProgress.Parse("{}")!);
        // All players have reached the first level.
        Assert.Equal([SaveKeys.CampaignLevelCopy], keys.Where(static key => SaveData.GetInt(key) != 0));
        Assert.Equal((1, 5), (SaveData.GetInt(SaveKeys.CampaignLevelCopy), SaveData.GetInt(DeviceKey)));
    }

    /// <summary>The first pack has the value 0, the same as a value that was never stored.</summary>
    [Theory, InlineData(SalePackType.FourShips), InlineData(SalePackType.Ship5)]
    public void Daily_offer_is_restored(SalePackType pack)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        SaleOfTheDay.ChooseTodaysPack();
        SaveData.SetInt("ItemSale", (int)pack);
        ProgressStore.ReplaceProgress(PlayerProgress.Parse(ProgressStore.ReadProgress().ToJson())!);
        Assert.True(SaleOfTheDay.IsRunning && SaleOfTheDay.Sells((int)pack));
    }
}
