using System.Text.RegularExpressions;

namespace Vantorix.Server;

/// <summary>Who somebody says he is, and where he says it.</summary>
public sealed record Claim(string Id, string Device, string Password, Origin From);

/// <summary>Whoever comes first with an id owns it; from then on every request has to prove it.</summary>
public sealed partial class Gate(Store store, Limits limits)
{
    const int ShortestPassword = 16, LongestPassword = 200;

    /// <summary>None for who is not who he says. Call it within a turn.</summary>
    /// <exception cref="Refusal">From there come too many whom nobody knows.</exception>
    public Call? Admit(Claim claim)
    {
        (string id, string device, string password, Origin from) = claim;
        if (!IsName(id) || !Name().IsMatch(device) || password.Length is < ShortestPassword or > LongestPassword)
            return null;
        if (store.Find<Credentials>(id) is { } known)
            return known.Accepts(password) ? new Call(id, device, from) : null;
        if (store.Find<DeletedAccount>(id) != null)
            return null;
        if (!limits.AllowNewcomer(from))
            throw new Refusal(ReplyStatus.Refused);
        Credentials fresh = new();
        fresh.Add(password);
        store.Put(id, fresh);
        return new Call(id, device, from);
    }

    /// <summary>Whether somebody may call himself so.</summary>
    public static bool IsName(string id) => Name().IsMatch(id) && !Rival.IsOne(id);

    [GeneratedRegex(@"^[A-Za-z0-9_-]{4,64}\z")]
    private static partial Regex Name();
}
