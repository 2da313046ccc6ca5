/*
 * Measures which texts, numbers and message rates the server accepts, and keeps the results in
 * three records under online/limits. Two tests send sample requests as Anna through Send: one then
 * reads what the server has stored, the other counts how often a request succeeds. The third
 * writes to the chats as Carla and counts the letters that reach Berta, or Carla herself in a clan
 * battle. Long texts consist of one repeated letter, so counting that letter shows how much of a
 * text is left.
 */
using System.Reflection;
using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>
/// A manipulated game sends far too long texts, far too large numbers, and far too many messages. What the server lets
/// it do is compared with a record.
/// </summary>
[Trait("Category", "Recorded")]
public sealed class RecordedLimitTests : GameTest, IDisposable
{
    const BindingFlags Members = BindingFlags.Public | BindingFlags.Instance;
    const char Letter = 'W';

    /// <summary>Far too long and far too large.</summary>
    static readonly SampleValues Huge = new(new string(Letter, 5000), 2_000_000_000, 100);

    /// <summary>Milliseconds since 1970, which depend on the time that the test takes.</summary>
    const long FirstTime = 1_000_000_000_000;

    /// <summary>
    /// DescribeRecord searches these types for the one whose stored name is the kind of a record.
    /// </summary>
    static readonly Type[] StoredTypes =
    [
        .. new[] { typeof(Vantorix.Server.Store), typeof(BaseRequest) }.SelectMany(static type =>
            type.Assembly.GetTypes()
        ),
    ];

    /// <summary>
    /// xUnit creates the class anew for each test, so each one starts with its own evening and
    /// community.
    /// </summary>
    readonly OnlineEvening evening = new();
    readonly OnlineCommunity community;

    public RecordedLimitTests()
    {
        community = new(evening);
        community.Create("Anna");
    }

    public void Dispose() => evening.Dispose();

    [Fact]
    public void Stored_values_are_limited_as_recorded()
    {
        // Some requests need another one that comes later in the alphabet, or some time in between.
        for (int round = 0; round < 2; round++)
        {
            // Whether a request is accepted does not matter here, only what is stored afterwards.
            foreach (Type type in SampleMessages.RequestTypes)
                Send(SampleMessages.Create(type, Huge));
            evening.Run(10);
        }
        // Ten of the letters in a row mark a record as affected. If the server cuts a text to
        // nine, the record is left out, along with its numbers.
        string longText = new(Letter, 10);
        Record record = new("online/limits");
        record.Add(
            "Values",
            [
                .. evening
                    .Server.ReadRecords()
                    .Where(stored => stored.Json.Contains(longText, StringComparison.Ordinal))
                    .Select(static stored => DescribeRecord(stored.Kind, stored.Json)),
            ]
        );
        record.AssertUnchanged();
    }

    /// <summary>Counts how often the server accepts the same request on one day.</summary>
    [Fact]
    public void Repeated_requests_are_limited_as_recorded()
    {
        // A request accepted this many times counts as unlimited and is not recorded, just like
        // one that is never accepted.
        const int MaxTries = 50;
        List<string> lines = [];
        // Most requests that make another one possible come later in the alphabet.
        foreach (Type type in SampleMessages.RequestTypes.Reverse())
        {
            if (type.Name.StartsWith("Read", StringComparison.Ordinal))
                continue;
            int count = 0;
            // Stops at the first refusal. If three tries succeed and the fourth fails, the line
            // ends in 3. The effects of earlier types remain, so the order of the types can change
            // the counts.
            while (count < MaxTries && Send(SampleMessages.Create(type, SampleValues.Usual)))
                count++;
            if (count is > 0 and < MaxTries)
                lines.Add($"{type.Name}: {count}");
        }
        Record record = new("online/limits");
        record.Add("Requests", lines);
        record.AssertUnchanged();
    }

    /// <summary>Carla writes a long message to each chat every second. Berta sees what the server lets through.</summary>
    [Fact]
    public void Chats_are_limited_as_recorded()
    {
        const int Minutes = 11;
        DirectConnections.Client carla = community.Friends["Carla"];
        DirectConnections.Client berta = community.Friends["Berta"];
        berta.Send(new SocialRequest(SocialProtocol.ReadWorldChat));
        // Takes what has arrived so far, so that the loop counts only what Carla's messages cause.
        berta.TakeMessages();
        // Each list starts with the label of its line. A text with the letter under any other code
        // makes the lookup below throw, so a new kind of chat message needs an entry here.
        Dictionary<int, List<string>> valuesByCode = new()
        {
            [SocialProtocol.PrivateMessage] = ["Private chat"],
            [SocialProtocol.ClanMessage] = ["Clan chat"],
            [SocialProtocol.NewWorldMessages] = ["World chat"],
        };
        for (int second = 0; second < 60 * Minutes; second++)
        {
            WriteToAllChats(carla);
            // The server runs between writing and reading, so each message is noted under the
            // second in which it arrives.
            evening.RunServer(TimeSpan.FromSeconds(1));
            foreach (string text in berta.TakeMessages())
            {
                int code = JsonSerializer.Deserialize<SocialResult>(text)!.Code;
                int letters = text.Count(static letter => letter == Letter);
                // If 200 of the 1000 letters arrive in second 3, the value is "3 s: 200". Messages
                // without the letter are skipped.
                if (letters > 0)
                    valuesByCode[code].Add($"{second} s: {letters}");
            }
        }
        Record record = new("online/limits");
        record.Add(
            "Chats",
            [
                .. valuesByCode
                    .Values.Append(WriteInClanBattle())
                    .Select(static values => string.Join(Record.Separator, values)),
            ]
        );
        record.AssertUnchanged();
    }

    /// <summary>Carla writes two messages every second in the chat between two clans.</summary>
    List<string> WriteInClanBattle()
    {
        // The steps build on each other: Anna's challenge needs the id of Emma's clan, and Emma
        // can accept only with the id of the challenge that she has received. Carla enters the
        // lobby after that.
        int opponents = evening.AskClan("Emma", new ReadClanInfoRequest { Name = "Emma" }).Clan!.Id;
        evening.AskClan("Anna", new SendClanChallengeRequest { OpponentClanId = opponents });
        string challenge = evening.AskClan("Emma", new ReadClanBattleRequest()).ReceivedChallenges[0].Id;
        evening.AskClan("Emma", new AnswerClanChallengeRequest { ChallengeId = challenge, IsAccepted = true });
        DirectConnections.Client carla = evening.Connections.ConnectAs(ClanLobbyProtocol.Path, "Carla");
        carla.Send(new ClanLobbyMessage(ClanLobbyProtocol.Enter));
        List<string> values = ["Clan battle"];
        for (int second = 0; second < 10; second++)
        {
            // Drops what arrived while the server ran, so that only replies to the next two
            // messages are counted.
            carla.TakeMessages();
            for (int message = 0; message < 2; message++)
                carla.Send(new ClanLobbyMessage(ClanLobbyProtocol.SendChat, Text: new string(Letter, 1000)));
            values.AddRange(
                carla
                    .TakeMessages()
                    .Where(static text =>
                        JsonSerializer.Deserialize<SocialResult>(text)!.Code == ClanLobbyProtocol.NewChatMessage
                    )
                    .Select(text => $"{second} s: {text.Count(static letter => letter == Letter)}")
            );
            evening.RunServer(TimeSpan.FromSeconds(1));
        }
        return values;
    }

    static void WriteToAllChats(DirectConnections.Client writer)
    {
        string text = new(Letter, 1000);
        writer.Send(new SocialRequest(SocialProtocol.SendPrivateMessage, Text: text, RecipientId: "Berta"));
        writer.Send(new SocialRequest(SocialProtocol.SendClanMessage, Text: text));
        writer.Send(new SocialRequest(SocialProtocol.SendWorldMessage, Text: text));
        // Throws away what the writer receives, as only the reader's messages are counted.
        writer.TakeMessages();
    }

    /// <summary>Sends a request as Anna, and returns whether the server has accepted it.</summary>
    bool Send(object request)
    {
        // Clan requests have a base class and a call of their own. An object of neither base class
        // makes the cast throw.
        SignInResponse anna = new() { LoginId = "Anna", DevicePassword = DirectConnections.GetPassword("Anna") };
        int status = request is BaseRequest gameRequest
            ? evening.Server.AskAs<BaseResponse>(anna, gameRequest, device: "Anna").Status
            : evening.Server.AskClanAs(anna, (ClanBaseRequest)request).Status;
        return status == ReplyStatus.Ok;
    }

    /// <summary>
    /// Turns a stored record into one line: the name of its type, then its long texts and numbers.
    /// The kind must belong to one of StoredTypes, because the type tells DescribeValue which
    /// members to look for.
    /// </summary>
    static string DescribeRecord(string kind, string json)
    {
        using JsonDocument document = JsonDocument.Parse(json);
        Type type = Array.Find(StoredTypes, type => StoredNames.Get(type) == kind)!;
        // Equal entries of a list appear once: three texts of 20 letters in the same member give
        // one value. DescribeValue reads the document lazily, so the values must be joined before
        // the method returns and disposes it.
        return string.Join(
            Record.Separator,
            DescribeValue(document.RootElement, type, "").Distinct().Prepend(type.Name)
        );
    }

    /// <summary>Returns the length of each long text in a record, and all its numbers.</summary>
    static IEnumerable<string> DescribeValue(JsonElement value, Type type, string name) =>
        value.ValueKind switch
        {
            JsonValueKind.Object when SampleMessages.FindItemType(type) == null => type.GetMembers(Members)
                .Where(static member => member is FieldInfo or PropertyInfo)
                .SelectMany(member =>
                    value.TryGetProperty(StoredNames.Get(member), out JsonElement stored)
                        ? DescribeValue(stored, GetType(member), member.Name)
                        : []
                ),
            JsonValueKind.Array => value
                .EnumerateArray()
                .SelectMany(item => DescribeValue(item, SampleMessages.FindItemType(type)!, name)),
            JsonValueKind.String
                when value.GetString()!.Count(static letter => letter == Letter) is > 1 and var count =>
            [
                $"{name}: {count} letters",
            ],
            JsonValueKind.Number when value.GetDouble() is not 0 and < FirstTime => [$"{name}: {value}"],
            _ => [],
        };

    /// <summary>
    /// The caller lets only fields and properties through, so the cast cannot fail.
    /// </summary>
    static Type GetType(MemberInfo member) =>
        member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
}
