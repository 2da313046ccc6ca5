using System.Text.Json.Nodes;
using MessagePack;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Today's game and server open what earlier versions have stored, and understand what they send.</summary>
[NoExceptions]
[Trait("Category", "Recorded")]
public class EarlierVersionTests
{
    public static TheoryData<string> Versions => EarlierVersion.Names;

    [Theory, MemberData(nameof(Versions))]
    public void Player_still_has_everything_after_an_update(string version)
    {
        EarlierVersion files = new(version);
        using OnlineEvening evening = new(files);
        evening.Play(EarlierVersion.Player, level: 0);
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
        files.AssertNothingIsLost("player", PlayerSummary.Read());
    }

    [Theory, MemberData(nameof(Versions))]
    public void Player_goes_on_where_he_stopped_before_an_update(string version)
    {
        EarlierVersion files = new(version);
        using OnlineEvening evening = new(files);
        evening.Play(EarlierVersion.Player, level: 0);
        Scenes.Load("Home");
        evening.Run(10);
        files.AssertNothingIsLost("server", new ServerSummary(evening).Read());
        evening.TakeRewards();
        int wave = EndlessProgress.SavedWaveIndex;
        Scenes.Load("Endless");
        evening.Run(5);
        Assert.Equal(wave, EndlessLevelGenerator.Instance.ShownWaveIndex);

        Scenes.Load("Home");
        evening.Run(5);
        int victories = AchievementManager.CampaignVictories;
        evening.Fly(isEndless: false, maxSeconds: 400);
        Assert.Equal(victories + 1, AchievementManager.CampaignVictories);
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.Win);
        evening.Run(5);
        Assert.Equal(
            ProgressStore.ReadProgress().CalculatePossessionsDigest(),
            evening.Server.Find<PlayerSave>(CurrentPlayer.Id)!.PossessionsDigest
        );
    }

    [Theory, MemberData(nameof(Versions))]
    public void Server_gives_players_their_progress_back_after_an_update(string version)
    {
        EarlierVersion files = new(version);
        using OnlineEvening evening = new(files);
        evening.Play(EarlierVersion.Player, level: 0);
        Directory.Delete(SavedValues.Folder, recursive: true);
        evening.Play(EarlierVersion.Player, level: 0);
        ProgressSync.Instance.SyncUntilAccepted(static () => { });
        evening.Run(5);
        evening.Play(EarlierVersion.Player, level: 0);
        files.AssertNothingIsLost("player", PlayerSummary.Read());

        evening.Play("Tablet", level: 1);
        Assert.Null(evening.SignIn(EarlierVersion.AccountName, EarlierVersion.Password));
    }

    [Theory, MemberData(nameof(Versions))]
    public void Server_still_answers_the_requests_of_an_earlier_version(string version)
    {
        EarlierVersion files = new(version);
        using OnlineEvening evening = new(files);
        string[] requests = files.ReadText("requests") is { Length: > 0 } recorded
            ? recorded
            : [.. SampleMessages.RequestTypes.Select(DescribeRequest)];
        files.AssertNothingIsLost("requests", [.. requests.Select(request => Answer(request, evening.Server))]);
    }

    static string DescribeRequest(Type type) =>
        string.Join(
            Record.Separator,
            type.Name,
            SampleMessages.GetPath(type),
            MessagePackSerializer.ConvertToJson(MessageFormat.Pack(SampleMessages.Create(type, SampleValues.Usual)))
        );

    /// <summary>Sends a request as the leader of a clan, and adds to its description whether the server accepts it.</summary>
    static string Answer(string request, TestServer server)
    {
        string[] parts = request.Split(Record.Separator)[..3];
        byte[] message = MessagePackSerializer.ConvertFromJson(parts[2]);
        JsonNode? reply = SampleMessages.Send(server, EarlierVersion.ClanLeader, parts[1], message);
        string description = string.Join(Record.Separator, parts);
        if (reply != null)
            description += Record.Separator + "understood";
        if ((int?)reply?["status"] == ReplyStatus.Ok)
            description += Record.Separator + "accepted";
        return description;
    }
}
