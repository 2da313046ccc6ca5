using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Game;

/// <summary>
/// A wish to the clan server that costs or brings the player something here. It is written down before it is sent; when its
/// answer gets lost, what became of it is asked before anything else, even after a restart.
/// </summary>
/// <param name="waits">While its player is at another server, or another device's progress lies here. Else it is asked for anew by itself.</param>
public abstract class ClanDeal(string name, bool waits)
{
    const string Key = "ClanDeal", KnownKey = "ClanDealsKnown";
    internal const string WaitingKey = "waitingClanDeals";

    /// <summary>Of one server, which remembers fewer: what was forgotten here brings nothing there.</summary>
    const int MostKnown = 30;

    const int MostWaiting = 5;

    sealed record Asked(string Player, string Deal, string Open);

    public string Name => name;

    /// <summary>Its name and the request, while the answer is not known.</summary>
    public static string[] Open => MGEncryptedData.GetString(Key).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>What this progress has open or has settled. It travels along, so that no progress settles anything twice.</summary>
    static string[] Known
    {
        get => MGEncryptedData.GetString(KnownKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        set => MGEncryptedData.SetString(KnownKey, string.Join(' ', value));
    }

    /// <summary>What has no answer on this device yet. It stays here when another progress takes the place of the one that asked.</summary>
    static Asked[] Waiting
    {
        get => [.. MGEncryptedData.GetString(WaitingKey).Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(static line => line.Split(' ', 3)).Select(static words => new Asked(words[0], words[1], words[2]))];
        set => MGEncryptedData.SetString(WaitingKey, string.Join('\n', value.TakeLast(MostWaiting).Select(static one => $"{one.Player} {one.Deal} {one.Open}")));
    }

    /// <summary>So ends the id of a deal that was made at this server. Those of earlier versions tell of none.</summary>
    static string Here => "@" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(ServerLink.Address)))[..8];

    private protected static string NewId() => MGUtils.NewId_FromRandomLong() + Here;

    private protected static bool IsOfHere(string deal) => !deal.Contains('@') || deal.EndsWith(Here, StringComparison.Ordinal);

    private protected void WriteDown(string deal, string request)
    {
        Asked asked = new(WhoPlays.Id, deal, $"{Name} {request}");
        if (waits)
            Waiting = [.. Waiting, asked];
        TakeUp(asked);
    }

    static void TakeUp(Asked asked)
    {
        Known = [.. Known.Where(static one => !IsOfHere(one)), .. Known.Where(IsOfHere).TakeLast(MostKnown - 1), asked.Deal];
        MGEncryptedData.SetString(Key, asked.Open);
        MGEncryptedData.Save(false);
    }

    private protected static void Close(string deal)
    {
        Waiting = [.. Waiting.Where(one => one.Deal != deal)];
        MGEncryptedData.SetString(Key, "");
        MGEncryptedData.Save(false);
    }

    /// <summary>It never came to pass. But only the server that was asked can say so, and only to who has asked.</summary>
    private protected void GiveUp(string deal)
    {
        Asked asked = Array.Find(Waiting, one => one.Deal == deal) ?? new(WhoPlays.Id, deal, string.Join(' ', Open));
        Known = [.. Known.Where(one => one != deal)];
        Close(deal);
        if (waits && !(IsOfHere(deal) && asked.Player == WhoPlays.Id))
            Waiting = [.. Waiting, asked];
    }

    /// <summary>What waits for this server, or was open before another progress came, is open again.</summary>
    internal static void Recall()
    {
        if (Open.Length > 0 || Waiting.Length == 0)
            return;
        Waiting = [.. Waiting.ExceptBy(Known, static one => one.Deal)];
        if (Array.Find(Waiting, static one => one.Player == WhoPlays.Id && IsOfHere(one.Deal)) is { } next)
            TakeUp(next);
    }

    /// <summary>Calls <paramref name="known"/> with what it brought, which is nothing if it never came to pass.</summary>
    public abstract void AskAgain(string request, Action<RewardList?> known, Action<string> failed);
}

/// <param name="settle">Charges or grants what was agreed, in one go.</param>
public sealed class ClanDeal<TRequest, TReply>(string name, Func<TRequest, TReply, RewardList?> settle, bool waits = true) : ClanDeal(name, waits)
    where TRequest : ClanRequest<TReply> where TReply : ClanBaseResponse
{
    public void Begin(TRequest request, Action<RewardList?> done, Action<string> failed)
    {
        if (!IsAgain(request))
        {
            request.deal = NewId();
            WriteDown(request.deal, Convert.ToBase64String(Messages.Pack(request)));
        }
        Send(request, done, failed, failed);
    }

    /// <summary>The player presses again because the answer got lost: that is the same deal, and the server makes it once.</summary>
    public bool IsAgain(TRequest request)
    {
        if (Open is not [var name, var asked] || name != Name)
            return false;
        request.deal = Messages.Unpack<TRequest>(Convert.FromBase64String(asked)).deal;
        return IsOfHere(request.deal) && asked == Convert.ToBase64String(Messages.Pack(request));
    }

    public override void AskAgain(string request, Action<RewardList?> known, Action<string> failed)
    {
        TRequest asked = Messages.Unpack<TRequest>(Convert.FromBase64String(request));
        asked.isQuestion = true;
        Send(asked, known, failed, _ => known(null));
    }

    /// <summary>Two screens may ask about it at the same time; only the first answer counts.</summary>
    bool IsOpen(TRequest request) => Open is [var name, var asked] && name == Name && Messages.Unpack<TRequest>(Convert.FromBase64String(asked)).deal == request.deal;

    void Send(TRequest request, Action<RewardList?> done, Action<string> failed, Action<string> refused) => GameRequests.AskClan(request, answer =>
    {
        RewardList? brought = null;
        if (IsOpen(request))
        {
            brought = settle(request, answer);
            Close(request.deal);
        }
        done(brought);
    }, failed, problem =>
    {
        if (IsOpen(request))
            GiveUp(request.deal);
        refused(problem);
    });
}
