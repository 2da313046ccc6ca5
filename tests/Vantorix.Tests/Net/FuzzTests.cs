/*
 * Builds random objects by reflection and throws them at the server. Make chooses a value for a
 * type and Record fills an object, and they call each other for nested types until a depth limit.
 * One test posts every kind of request, the other sends live messages to each endpoint. Answers
 * are not judged: the verdict is the server's log, which must be empty at the end.
 */
using System.Collections;
using System.Net.WebSockets;
using System.Reflection;
using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>
/// Sends requests and live messages of every type with absurd values: huge numbers, nulls, other players' names. The
/// server may refuse them, but must not fail.
/// </summary>
public class FuzzTests : IDisposable
{
    /// <summary>
    /// Mixes names that exist in the tests with text that is hard to handle: null, empty, very
    /// long, invisible characters, and a number one above the largest int.
    /// </summary>
    static readonly string?[] Words =
    [
        null,
        "",
        "anna",
        "bert",
        "rival-1",
        "clan:1",
        "a/b",
        "\0\u202e",
        "👨‍👩‍👧",
        new('x', 300),
        "{}",
        "-1",
        "2147483648",
        "talk:world",
        "2026-01-01",
    ];
    static readonly int[] Numbers = [0, 1, 2, 5, 30, 1000, -1, 99_999_999, int.MaxValue, int.MinValue];
    static readonly string[] Players = ["anna", "bert", "carl"];

    readonly TestServer server = new();
    /// <summary>
    /// The fixed seed makes a failure repeatable. All choices share this sequence, so one more draw
    /// anywhere changes every value after it.
    /// </summary>
    readonly Random random = new(5);

    public void Dispose() => server.Dispose();

    T Pick<T>(T[] from) => from[random.Next(from.Length)];

    /// <summary>
    /// Returns a random value that fits the type. The order of the checks matters: arrays are also
    /// IList, but cannot be created without a length as lists are, so they must be handled before
    /// them.
    /// </summary>
    object? Make(Type type, int depth = 0)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        object Filled(IList list, Type item, int count)
        {
            for (int i = 0; i < count; i++)
                list.Add(Make(item, depth + 1));
            return list;
        }
        if (type == typeof(string))
            return Pick(Words);
        if (type == typeof(bool))
            return random.Next(2) == 0;
        // Two thirds of the values lie from 0 to 11, where defined members are likely. The others
        // may be far outside the enum.
        if (type.IsEnum)
            return Enum.ToObject(type, random.Next(3) == 0 ? Pick(Numbers) : random.Next(12));
        if (type == typeof(float) || type == typeof(double))
            return Convert.ChangeType(random.Next(5) == 0 ? double.NaN : Pick(Numbers), type);
        if (type == typeof(JsonElement))
            return JsonSerializer.SerializeToElement(Pick<object?>([null, 5, "x", new[] { 1, 2 }, new { a = -1 }]));
        // Smaller types such as byte get 0 to 99, because converting a value like 99,999,999 to
        // them would throw an overflow.
        if (type.IsPrimitive)
            return type == typeof(int)
                ? Pick(Numbers)
                : Convert.ChangeType(type == typeof(long) ? Pick(Numbers) : random.Next(100), type);
        // Types that get this far are null one time in eight. Those handled above never reach this
        // line, so strings are null only when Words supplies it.
        if (random.Next(8) == 0)
            return null;
        if (type.IsArray)
            return ((ArrayList)Filled(new ArrayList(), type.GetElementType()!, random.Next(20))).ToArray(
                type.GetElementType()!
            );
        if (typeof(IDictionary).IsAssignableFrom(type))
        {
            IDictionary table = (IDictionary)Activator.CreateInstance(type)!;
            // Makes up to four entries. A null word becomes an empty key, since a dictionary
            // accepts no null key, and a repeated word replaces the earlier entry.
            for (int i = random.Next(5); i > 0; i--)
                table[Pick(Words) ?? ""] = Make(type.GetGenericArguments()[1], depth + 1);
            return table;
        }
        if (typeof(IList).IsAssignableFrom(type))
            return Filled((IList)Activator.CreateInstance(type)!, type.GetGenericArguments()[0], random.Next(10));
        // Types that contain themselves would otherwise nest without end.
        return depth > 4 ? null : Record(type, depth);
    }

    /// <summary>
    /// Uses the constructor with the fewest parameters, so a type with an empty one starts from its
    /// defaults, and a positional record gets random arguments.
    /// </summary>
    object Record(Type type, int depth)
    {
        ConstructorInfo maker = type.GetConstructors().MinBy(static one => one.GetParameters().Length)!;
        object made = maker.Invoke([
            .. maker.GetParameters().Select(parameter => Make(parameter.ParameterType, depth + 1)),
        ]);
        foreach (PropertyInfo property in type.GetProperties().Where(static one => one.CanWrite))
        {
            // One property in four keeps the value it has, so requests with missing data are tried
            // too.
            if (random.Next(4) != 0)
                property.SetValue(made, Make(property.PropertyType, depth + 1));
        }
        return made;
    }

    [Fact]
    public void No_request_makes_the_server_fail_whatever_it_contains()
    {
        // Finds the request types by their base class, so a new one in this assembly is tested
        // without being listed here.
        Type[] kinds =
        [
            .. typeof(BaseRequest)
                .Assembly.GetTypes()
                .Where(static type =>
                    !type.IsAbstract
                    && (
                        type.IsSubclassOf(typeof(BaseRequest))
                        || type.IsSubclassOf(typeof(ClanBaseRequest))
                        || type.IsSubclassOf(typeof(ReportBaseRequest))
                    )
                ),
        ];
        for (int round = 0; round < 30; round++)
        {
            // Some requests delete players and clans.
            foreach (string player in Players)
                server.SetCard(
                    player,
                    new()
                    {
                        Name = player,
                        CampaignLevel = 100,
                        Stars = 300,
                    }
                );
            server.CreateClan("anna", "Comets");
            foreach (Type kind in kinds)
            {
                object request = Record(kind, 0);
                // The base class decides the endpoint. The filter above lets through three
                // families, so what is neither a game nor a clan request is a report.
                string door =
                    request is BaseRequest ? ServerEndpoints.Game
                    : request is ClanBaseRequest ? ServerEndpoints.Clan
                    : ServerEndpoints.Reports;
                using HttpResponseMessage answer = server.PostAs(Pick(Players), door, MessageFormat.Pack(request));
            }
        }
        Assert.Equal("", server.TakeLog());
    }

    [Theory]
    [InlineData(SocialProtocol.Path, typeof(SocialProtocol), typeof(SocialRequest))]
    [InlineData(RoomProtocol.Path, typeof(RoomProtocol), typeof(RoomRequest))]
    [InlineData(ClanLobbyProtocol.Path, typeof(ClanLobbyProtocol), typeof(ClanLobbyMessage))]
    public void No_live_message_makes_the_server_fail_whatever_it_contains(string door, Type protocol, Type kind)
    {
        // Collects the int constants of the protocol. OfType drops the others, such as the text of
        // Path.
        int[] codes = [.. protocol.GetFields().Select(static code => code.GetRawConstantValue()).OfType<int>()];
        ParameterInfo[] members = kind.GetConstructors()[0].GetParameters();
        TestClient[] visitors = [.. Players.Select(player => new TestClient(server, door, player))];
        foreach (TestClient visitor in visitors)
            visitor.Send(new { c = SocialProtocol.Login, n = "Somebody" });
        for (int i = 0; i < 1500; i++)
        {
            // Leaves out about a third of the members. The keys are the stored names, as the
            // server expects them in JSON, not the names of the parameters.
            Dictionary<string, object?> message = members
                .Where(_ => random.Next(3) != 0)
                .ToDictionary(
                    member => StoredNames.Get(kind.GetProperty(member.Name!)!),
                    member => Make(member.ParameterType)
                );
            // Overwrites any random code with one from the protocol. With a random number, most
            // messages would match no code and test little.
            message["c"] = codes[random.Next(codes.Length)];
            int who = random.Next(visitors.Length);
            try
            {
                // NaN has no form in plain JSON, and the serializer would throw on it without this
                // option.
                visitors[who]
                    .SendText(
                        JsonSerializer.Serialize(
                            message,
                            new JsonSerializerOptions
                            {
                                NumberHandling = System
                                    .Text
                                    .Json
                                    .Serialization
                                    .JsonNumberHandling
                                    .AllowNamedFloatingPointLiterals,
                            }
                        )
                    );
            }
            catch (WebSocketException)
            {
                // The server may close a connection that misbehaves. The player then gets a new
                // one, and the remaining messages still have somebody to send them.
                visitors[who] = new TestClient(server, door, Players[who]);
            }
        }
        foreach (TestClient visitor in visitors)
        {
            // Ends the connections before the log is read, so that failures while disconnecting
            // count as well.
            visitor.CloseAndWait();
            visitor.Dispose();
        }
        Assert.Equal("", server.TakeLog());
    }
}
