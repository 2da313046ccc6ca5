/*
 * Builds message objects by reflection, fills their members, and sends serialized requests to a
 * test server. RequestTypes lists the request classes, GetPath picks the endpoint for one, Create
 * fills an object, and Send posts its bytes and turns the reply into JSON. Create, CreateRecord
 * and CreateList call one another until they reach plain values, and pass down the member name
 * because some values depend on it.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text.Json.Nodes;
using MessagePack;

namespace Vantorix.Tests;

/// <summary>What all texts, all numbers and all lists of a message contain.</summary>
readonly record struct SampleValues(string Text, int Number, int ListLength)
{
    public static readonly SampleValues Usual = new("Wolf", 1, 1);
}

/// <summary>Creates messages of all types, in which every member has a value.</summary>
static class SampleMessages
{
    const BindingFlags Members = BindingFlags.Public | BindingFlags.Instance;

    /// <summary>Without these, the server refuses requests for another reason.</summary>
    static readonly Dictionary<string, object> ValidValues = new()
    {
        ["DealId"] = "",
        ["IsOutcomeRequest"] = false,
        ["ReportId"] = "report",
        ["InstallationId"] = "installation",
        ["ClanId"] = 0,
        ["ClanName"] = "",
        ["Day"] = 0,
        ["Date"] = "2027/02/03",
        ["StartTime"] = "12:00:00",
        ["DurationText"] = "12:00",
        ["League"] = 1,
        ["Level"] = 1,
        ["FightNumber"] = 1,
        ["BossId"] = 99,
        ["Gold"] = 10_000,
        ["Crystals"] = 0,
        ["Amount"] = 50,
        ["ReasonFlags"] = new[] { 1, 0, 1, 0 },
    };

    /// <summary>After these, the player could do nothing more.</summary>
    static readonly Type[] FinalRequests =
    [
        typeof(DeleteAccountRequest),
        typeof(SignOutRequest),
        typeof(LeaveClanRequest),
        typeof(KickMemberRequest),
    ];

    /// <summary>
    /// IsSubclassOf is false for the type itself, so the two base classes do not match themselves.
    /// The ordinal sort makes the order independent of reflection and culture.
    /// </summary>
    public static IEnumerable<Type> RequestTypes =>
        typeof(BaseRequest)
            .Assembly.GetTypes()
            .Where(static type =>
                !type.IsAbstract
                && (type.IsSubclassOf(typeof(BaseRequest)) || type.IsSubclassOf(typeof(ClanBaseRequest)))
            )
            .Except(FinalRequests)
            .OrderBy(static type => type.Name, StringComparer.Ordinal);

    /// <summary>
    /// What does not derive from BaseRequest counts as a clan request, so pass only types from
    /// RequestTypes.
    /// </summary>
    public static string GetPath(Type request) =>
        request.IsSubclassOf(typeof(BaseRequest)) ? ServerEndpoints.Game : ServerEndpoints.Clan;

    /// <summary>
    /// Sends a request as any player, and returns the response; null if the server does not understand the request.
    /// </summary>
    public static JsonNode? Send(TestServer server, string player, string path, byte[] request)
    {
        string password = DirectConnections.GetPassword(player);
        using HttpResponseMessage response = server.Post(
            path,
            request,
            (ServerEndpoints.PlayerIdHeader, player),
            (ServerEndpoints.DeviceIdHeader, player),
            (ServerEndpoints.PasswordHeader, password),
            (ServerEndpoints.ClanPasswordHeader, password)
        );
        // Any failure status gives null, so a refused request and an error inside the server look
        // the same here.
        if (!response.IsSuccessStatusCode)
            return null;
        byte[] reply = response.Content.ReadAsByteArrayAsync().GetAwaiter().GetResult();
        // A MessagePack nil becomes the JSON text null, for which Parse returns null as well.
        return JsonNode.Parse(MessagePackSerializer.ConvertToJson(reply));
    }

    /// <summary>Returns null if the type is not a collection.</summary>
    public static Type? FindItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : typeof(IEnumerable).IsAssignableFrom(type) ? type.GetGenericArguments()[^1]
        : null;

    /// <summary>
    /// The result is not null for message classes, but a dictionary type or a type without a public
    /// constructor would give null.
    /// </summary>
    public static object Create(Type type, SampleValues values) => Create(type, "", values)!;

    /// <summary>
    /// The order of the cases matters: a string is also enumerable, so it must be handled before
    /// FindItemType, which would look for a generic argument that string does not have.
    /// </summary>
    static object? Create(Type type, string name, SampleValues values)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        // The type must match exactly. A ClanId of type int gets 0, but a ClanId of type string
        // falls through to the next case and becomes "Berta".
        if (ValidValues.TryGetValue(name, out object? valid) && valid.GetType() == type)
            return valid;
        if (type == typeof(string))
            return name.EndsWith("Id", StringComparison.Ordinal) ? "Berta" : values.Text;
        if (type == typeof(bool))
            return true;
        // GetValues sorts by the unsigned value, so this is the highest member, whatever the order
        // of declaration. An enum without members would throw.
        if (type.IsEnum)
            return Enum.GetValues(type).Cast<object>().Last();
        // The number must fit the narrowest member: 300 would overflow a byte.
        if (type.IsPrimitive)
            return Convert.ChangeType(values.Number, type, CultureInfo.InvariantCulture);
        if (FindItemType(type) is { } itemType)
            return CreateList(type, itemType, name, values);
        if (type.GetConstructor([]) == null)
            return CreateRecord(type, values);
        object created = Activator.CreateInstance(type)!;
        // Computed properties without a setter are left out; init-only ones count as writable and
        // can be set by reflection.
        foreach (PropertyInfo property in type.GetProperties(Members).Where(static property => property.CanWrite))
            property.SetValue(created, Create(property.PropertyType, property.Name, values));
        foreach (FieldInfo field in type.GetFields(Members))
            field.SetValue(created, Create(field.FieldType, field.Name, values));
        return created;
    }

    /// <summary>
    /// Takes the public constructor with the most parameters. The parameters of a positional record
    /// are named like its properties, so ValidValues applies to them too.
    /// </summary>
    static object? CreateRecord(Type type, SampleValues values)
    {
        ConstructorInfo? constructor = type.GetConstructors().MaxBy(static one => one.GetParameters().Length);
        return constructor?.Invoke([
            .. constructor.GetParameters().Select(part => Create(part.ParameterType, part.Name!, values)),
        ]);
    }

    static object? CreateList(Type type, Type itemType, string name, SampleValues values)
    {
        // For a dictionary, FindItemType returns only the type of the values, from which no
        // entries can be built, so the member stays null.
        if (typeof(IDictionary).IsAssignableFrom(type))
            return null;
        Array items = Array.CreateInstance(itemType, values.ListLength);
        for (int i = 0; i < values.ListLength; i++)
            items.SetValue(Create(itemType, name, values), i);
        // Because items is declared as Array, it is passed as one constructor argument, as List<T>
        // expects. An object[] would be spread over several parameters.
        return type.IsArray ? items : Activator.CreateInstance(type, items);
    }
}
