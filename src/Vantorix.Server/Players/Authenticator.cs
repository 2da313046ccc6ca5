using System.Text.RegularExpressions;

namespace Vantorix.Server;

/// <summary>The player and device that a request claims to come from.</summary>
public sealed record UnverifiedSender(string PlayerId, string DeviceId, string Password, Origin Origin);

/// <summary>
/// Authenticates players. Games choose an id and a long random password themselves. The first request with a new id
/// registers both, and all later ones need the same password, or one that the server has created since.
/// </summary>
public sealed partial class Authenticator(Store store, Limits limits)
{
    const int MinPasswordLength = 16;
    const int MaxPasswordLength = 200;

    /// <summary>Returns null if the sender cannot prove his id. Call it within a turn.</summary>
    /// <exception cref="Refusal">Too many new players come from this network address.</exception>
    public Sender? Authenticate(UnverifiedSender unverifiedSender)
    {
        (string id, string device, string password, Origin origin) = unverifiedSender;
        if (
            !IsValidId(id)
            || !IdPattern().IsMatch(device)
            || password.Length is < MinPasswordLength or > MaxPasswordLength
        )
            return null;
        if (store.Find<Credentials>(id) is { } known)
        {
            if (known.AcceptsNextPassword)
            {
                known.Add(password);
                store.Put(id, known);
            }
            return known.Accepts(password) ? new Sender(known.GetPlayerId(id), device, origin) { LoginId = id } : null;
        }
        // Nobody may log in with the id by which others know the owner of an account.
        if (store.Find<DeletedAccount>(id) != null || store.Find<Account>(id) != null)
            return null;
        if (!limits.AllowNewcomer(origin))
            throw new Refusal(ReplyStatus.Refused);
        Credentials credentials = new();
        credentials.Add(password);
        store.Put(id, credentials);
        return new Sender(id, device, origin);
    }

    /// <summary>Whether a player may have this id.</summary>
    public static bool IsValidId(string id) => IdPattern().IsMatch(id) && !SimulatedPlayer.IsSimulated(id);

    [GeneratedRegex(@"^[A-Za-z0-9_-]{4,64}\z")]
    private static partial Regex IdPattern();
}
