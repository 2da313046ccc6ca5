namespace Vantorix.Tests;

public class DataToolTests
{
    static MGDataTool Open(params (string Field, string Value)[] form)
    {
        MGDataTool tool = new GameObject("Tool").Add<MGDataTool>();
        foreach ((string field, string value) in form)
            tool[field] = value;
        return tool;
    }

    /// <summary>The player's game must then load the change instead of overwriting it.</summary>
    [Fact]
    public void Support_tool_changes_the_progress_of_a_player_on_the_server()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.LEVEL, 12);
        DecodeData.Set(SaveKeys.PASS_CAMPAIGN + 5, 3);
        DecodeData.Set(SaveKeys.SKIN + "22", 0);
        SavedDataVersioned own = new()
        {
            data = SyncDataUtil.GetAllPlayerPrefData().ToJson(),
            lv = 12,
            inst = "laptop",
        };
        using TestServer server = new();
        Assert.True(
            server.Ask<SaveGameVersionedResponse>("anna", new SaveGameVersionedRequest { data = own }).accepted
        );
        server.Connect();
        MGDataTool tool = Open(
            ("Id", "anna"),
            ("Gold", "5000"),
            ("Hard stars up to", "5"),
            ("Crazy stars up to", "3"),
            ("Skins", "22"),
            ("VIP", "5"),
            (SaveKeys.CARD_DAMAGE, "2")
        );
        tool.OnClickChangeData();
        TestServer.RunUntil(() => !tool.isProgressing);
        Assert.EndsWith("Update data success", tool.allMsg);

        own.version = 1;
        SaveGameVersionedResponse refused = server.Ask<SaveGameVersionedResponse>(
            "anna",
            new SaveGameVersionedRequest { data = own }
        );
        SyncData changed = SyncData.Parse(refused.data)!;
        Assert.Equal((false, 12, 5000), (refused.accepted, changed.level, changed.gold));
        Assert.Equal([3, 3, 3, 2, 3], changed.List<string>("PassCampaignDC")[..5].Select(DecodeData.DecodeValue));
        Assert.Equal(
            (1, 6),
            (changed.GetEncoded(SaveKeys.SKIN + "22"), changed.GetEncoded(SaveKeys.TALENT_LEVEL + TalentID.DAMAGE))
        );
        Assert.Equal(
            (5, 5),
            (changed.GetEncoded(SaveKeys.VIP), ItemManager.VipLevelAt(changed.GetEncoded(SaveKeys.VIP_POINT)))
        );
    }

    [Theory]
    [InlineData("VIP", "13", "VIP nhập sai")]
    [InlineData("VIP", "0", "VIP nhập sai")]
    [InlineData("Ships", "3,11", "SpaceShip Unlock không vượt quá khoảng 1-> 10. Giá trị sai : 11")]
    [InlineData("Skins", "104", "Skin sai : 104")]
    [InlineData("Gold", "many", "Gold: many is not a number")]
    [InlineData("Gold", "-5", "Gold: -5 is not a number")]
    [InlineData("Skins", "11, 103", null)]
    public void Support_tool_refuses_values_that_cannot_be_granted(string field, string value, string? said)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        Assert.Equal(said, Open((field, value)).CheckValidData());
    }
}
