namespace Vantorix.Game;

/// <summary>
/// A wish to the clan server that costs or brings the player something here. It is written down before it is sent; when its
/// answer gets lost, what became of it is asked before anything else, even after a restart.
/// </summary>
public abstract class ClanDeal(string name)
{
    const string Key = "ClanDeal";

    public string Name => name;

    /// <summary>Its name and the request, while the answer is not known.</summary>
    public static string[] Open => MGEncryptedData.GetString(Key).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    private protected static void WriteDown(string open)
    {
        MGEncryptedData.SetString(Key, open);
        MGEncryptedData.Save(false);
    }

    /// <summary>Calls <paramref name="known"/> with what it brought, which is nothing if it never came to pass.</summary>
    public abstract void AskAgain(string request, Action<RewardList?> known, Action<string> failed);
}

/// <param name="settle">Charges or grants what was agreed, in one go.</param>
public sealed class ClanDeal<TRequest, TReply>(string name, Func<TRequest, TReply, RewardList?> settle) : ClanDeal(name)
    where TRequest : ClanRequest<TReply> where TReply : ClanBaseResponse
{
    public void Begin(TRequest request, Action<RewardList?> done, Action<string> failed)
    {
        if (!IsAgain(request))
        {
            request.deal = MGUtils.NewId_FromRandomLong();
            WriteDown($"{Name} {Convert.ToBase64String(Messages.Pack(request))}");
        }
        Send(request, done, failed, failed);
    }

    /// <summary>The player presses again because the answer got lost: that is the same deal, and the server makes it once.</summary>
    public bool IsAgain(TRequest request)
    {
        if (Open is not [var name, var asked] || name != Name)
            return false;
        request.deal = Messages.Unpack<TRequest>(Convert.FromBase64String(asked)).deal;
        return asked == Convert.ToBase64String(Messages.Pack(request));
    }

    public override void AskAgain(string request, Action<RewardList?> known, Action<string> failed)
    {
        TRequest asked = Messages.Unpack<TRequest>(Convert.FromBase64String(request));
        asked.isQuestion = true;
        Send(asked, known, failed, _ => known(null));
    }

    /// <summary>Two screens may ask about it at the same time; only the first answer counts.</summary>
    bool IsOpen(TRequest request) => Open is [var name, var asked] && name == Name && Messages.Unpack<TRequest>(Convert.FromBase64String(asked)).deal == request.deal;

    void Send(TRequest request, Action<RewardList?> done, Action<string> failed, Action<string> refused) => QuesselRequestBehaviour.AskClan(request, answer =>
    {
        RewardList? brought = null;
        if (IsOpen(request))
        {
            brought = settle(request, answer);
            WriteDown("");
        }
        done(brought);
    }, failed, problem =>
    {
        if (IsOpen(request))
            WriteDown("");
        refused(problem);
    });
}
