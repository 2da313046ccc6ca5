/*
 * Fills in the form of the support tool and checks its effect on a player's save on a test server.
 * Both tests go through Open, which builds the tool and sets form fields by their labels. The
 * first one uploads a save, runs the change, and reads the result from the save that the server
 * returns. The second one only asks for the first form error, so it needs no server.
 */
namespace Vantorix.Tests;

public class DataToolTests : GameTest
{
    static PlayerDataTool Open(params (string Field, string Value)[] form)
    {
        PlayerDataTool tool = new GameObject("Tool").Add<PlayerDataTool>();
        foreach ((string field, string value) in form)
            tool[field] = value;
        return tool;
    }

    /// <summary>The player's game must then load the change instead of overwriting it.</summary>
    [Fact]
    public void Support_tool_changes_the_progress_of_a_player_on_the_server()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        ProtectedData.Set(SaveKeys.LevelStars + 5, 3);
        ProtectedData.Set(SaveKeys.ShipSkinOwned + "22", 0);
        PlayerSave own = new()
        {
            ProgressJson = ProgressStore.ReadProgress().ToJson(),
            CampaignLevel = 12,
            InstallationId = "laptop",
        };
        using TestServer server = new();
        Assert.True(server.Ask<UploadSaveResponse>("anna", new UploadSaveRequest { Save = own }).IsAccepted);
        server.Connect();
        PlayerDataTool tool = Open(
            ("Id", "anna"),
            ("Gold", "5000"),
            ("Hard stars up to", "5"),
            ("Crazy stars up to", "3"),
            ("Skins", "22"),
            ("VIP", "5"),
            (SaveKeys.CardDamage, "2")
        );
        tool.ChangeProgress();
        // The change runs across frames, so the log is complete only after IsChangeRunning has
        // become false.
        TestServer.RunUntil(() => !tool.IsChangeRunning);
        Assert.EndsWith("Update data success", tool.StatusLog);

        // The player's game knows nothing of the change and uploads its old save. The server must
        // refuse it and send back its own save, from which the test reads what the tool has
        // changed.
        own.Version = 1;
        UploadSaveResponse refused = server.Ask<UploadSaveResponse>("anna", new UploadSaveRequest { Save = own });
        PlayerProgress changed = PlayerProgress.Parse(refused.ServerSaveJson)!;
        Assert.Equal((false, 12, 5000), (refused.IsAccepted, changed.CampaignLevel, changed.Gold));
        // Crazy up to 3 gives levels 1 to 3 three stars, and hard up to 5 gives level 4 two. Level
        // 5 keeps the three it had, because a grant must not lower stars.
        Assert.Equal([3, 3, 3, 2, 3], changed.GetList<string>("PassCampaignDC")[..5].Select(ProtectedData.DecodeValue));
        Assert.Equal(
            (1, 6),
            (
                changed.GetProtected(SaveKeys.ShipSkinOwned + "22"),
                changed.GetProtected(SaveKeys.TalentLevel + StoredNames.Get(TalentId.Damage))
            )
        );
        // The level computed from the stored points must agree with the stored level.
        Assert.Equal(
            (5, 5),
            (changed.GetProtected(SaveKeys.VipLevel), VipStatus.GetLevel(changed.GetProtected(SaveKeys.VipPoints)))
        );
    }

    /// <summary>
    /// A null message means that the form is accepted. In a list, the message names the entry at
    /// fault: "3,11" complains about 11. Spaces after a comma are allowed.
    /// </summary>
    [Theory]
    [InlineData("VIP", "13", "VIP: 13 is not a level from 1 to 12")]
    [InlineData("VIP", "0", "VIP: 0 is not a level from 1 to 12")]
    [InlineData("Ships", "3,11", "Ships: 11 is not a ship from 1 to 10")]
    [InlineData("Skins", "104", "Skins: 104 is not a skin")]
    [InlineData("Gold", "many", "Gold: many is not a number")]
    [InlineData("Gold", "-5", "Gold: -5 is not a number")]
    [InlineData("Skins", "11, 103", null)]
    public void Support_tool_refuses_values_that_cannot_be_granted(string field, string value, string? said)
    {
        Assert.Equal(said, Open((field, value)).FindFormError());
    }
}
