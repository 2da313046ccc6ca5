/*
 * Runs the current game and server on the files of each recorded version and reports what has been
 * lost. Most tests open an EarlierVersion, start an OnlineEvening with it, and compare a summary
 * of the present state with the version's text through AssertNothingIsLost. The record test
 * instead compares JSON trees with AddLosses and passes the differing places to AssertNoLosses.
 * Only losses fail: added lines, values and members are accepted.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using MessagePack;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Today's game and server open what earlier versions have stored, and understand what they send.</summary>
[Trait("Category", "Recorded")]
public class EarlierVersionTests : GameTest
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
        // Compared before TakeRewards and the flights below change what the player has.
        files.AssertNothingIsLost("server", new ServerSummary(evening).Read());
        evening.TakeRewards();
        // Read before the scene loads, so that the shown wave is compared with the stored one and
        // not with anything the new run saves.
        int wave = EndlessProgress.SavedWaveIndex;
        Scenes.Load("Endless");
        evening.Run(5);
        Assert.Equal(wave, EndlessLevelGenerator.Instance.ShownWaveIndex);

        Scenes.Load("Home");
        evening.Run(5);
        int victories = AchievementManager.CampaignVictories;
        evening.Fly(isEndless: false, maxSeconds: 400);
        Assert.Equal(victories + 1, AchievementManager.CampaignVictories);
        // The win has to reach the server: after 5 seconds its copy must have the same digest of
        // possessions as the local progress.
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.Win);
        evening.Run(5);
        Assert.Equal(
            ProgressStore.ReadProgress().CalculatePossessionsDigest(),
            evening.Server.Find<PlayerSave>(CurrentPlayer.PlayerId)!.PossessionsDigest
        );
    }

    [Theory, MemberData(nameof(Versions))]
    public void Server_gives_players_their_progress_back_after_an_update(string version)
    {
        EarlierVersion files = new(version);
        using OnlineEvening evening = new(files);
        evening.Play(EarlierVersion.Player, level: 0);
        // Without the local files, the player's progress can only come from the server. He starts
        // again, waits until the sync is accepted, and starts once more before the comparison.
        Directory.Delete(SavedValues.Folder, recursive: true);
        evening.Play(EarlierVersion.Player, level: 0);
        ProgressSync.Instance.SyncUntilAccepted(static () => { });
        evening.Run(5);
        evening.Play(EarlierVersion.Player, level: 0);
        files.AssertNothingIsLost("player", PlayerSummary.Read());

        // A second device signs in with the name and password from before the update.
        evening.Play("Tablet", level: 1);
        Assert.Null(evening.SignIn(EarlierVersion.AccountName, EarlierVersion.Password));
    }

    [Theory, MemberData(nameof(Versions))]
    public void Server_still_answers_the_requests_of_an_earlier_version(string version)
    {
        EarlierVersion files = new(version);
        using OnlineEvening evening = new(files);
        // A version that is just being recorded has no requests yet, so samples of the current
        // request types stand in and are stored with their answers.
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
        // Only name, path and JSON are kept. The recorded outcome is cut off and found anew, so a
        // request that was once "accepted" and is now refused lacks that word and counts as a
        // loss.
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

    /// <summary>Reads each record and writes it again.</summary>
    [Theory, MemberData(nameof(Versions))]
    public void Server_keeps_all_values_of_its_records_after_an_update(string version)
    {
        EarlierVersion files = new(version);
        using OnlineEvening evening = new(files);
        // The serializer skips public fields by default, which would make them look lost.
        JsonSerializerOptions format = new() { IncludeFields = true };
        // Several types can have the same stored name, on which ToDictionary alone would throw.
        // The lookup groups them, and the first of each group is used.
        Dictionary<string, Type> types = new[] { typeof(Store), typeof(BaseRequest) }
            .SelectMany(static type => type.Assembly.GetTypes())
            .ToLookup(static type => StoredNames.Get(type))
            .ToDictionary(static group => group.Key, static group => group.First());
        List<string> losses = [];
        foreach ((string kind, _, string json) in evening.Server.ReadRecords())
        {
            // A member that the type no longer has is dropped on reading and is then missing from
            // the new JSON. A kind without a type gives null, so the whole record is reported.
            JsonNode? now = types.TryGetValue(kind, out Type? type)
                ? JsonSerializer.SerializeToNode(JsonSerializer.Deserialize(json, type, format), format)
                : null;
            AddLosses(JsonNode.Parse(json), now, kind, losses);
        }
        files.AssertNoLosses(losses);
    }

    /// <summary>
    /// Walks both trees along the members of the old one, so new members go unnoticed. From
    /// {"a":1,"b":2} to {"a":1} in a record of kind K, it adds "K.b". A value that was null before
    /// is never a loss.
    /// </summary>
    static void AddLosses(JsonNode? before, JsonNode? now, string place, List<string> losses)
    {
        switch (before)
        {
            case JsonObject members when now is JsonObject:
                foreach ((string name, JsonNode? value) in members)
                    AddLosses(value, now[name], $"{place}.{name}", losses);
                break;
            // Items are compared by position and share the place of their array. Arrays of
            // different length fall through to the next case and are reported as a whole.
            case JsonArray items when now is JsonArray others && others.Count == items.Count:
                for (int i = 0; i < items.Count; i++)
                    AddLosses(items[i], others[i], place, losses);
                break;
            case not null when !JsonNode.DeepEquals(before, now):
                losses.Add(place);
                break;
        }
    }

    [Theory, MemberData(nameof(Versions))]
    public void Messages_still_have_all_that_an_earlier_version_expects(string version) =>
        new EarlierVersion(version).AssertNothingIsLost("messages", ProtocolSummary.Read());
}
