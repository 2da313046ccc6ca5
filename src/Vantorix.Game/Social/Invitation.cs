namespace Vantorix.Game;

/// <summary>A code that the player gives to friends. Each who comes by it brings the player something, once.</summary>
public sealed class Invitation
{
    public static readonly Invitation
        ToGame = new(false, TypeRewardAll.CRYSTAL, 5, "Invitation"),
        ToClan = new(true, TypeRewardAll.CLAN_GOLD, 50, "ClanInvitation");

    readonly bool isClan;
    readonly string key;

    Invitation(bool isClan, TypeRewardAll reward, int amount, string key)
    {
        (this.isClan, Reward, Amount, this.key) = (isClan, reward, amount, key);
        World.OnReset(() => Guests = 0);
    }

    public TypeRewardAll Reward { get; }
    public int Amount { get; }

    /// <summary>Empty until the server has given one.</summary>
    public string Code => MGEncryptedData.GetString(key);

    public int Guests { get; private set; }

    /// <summary>For those who came by this code. Another server gives another one, and so does this one to a guest whose account has taken his along.</summary>
    int Paid { get => MGEncryptedData.GetInt(PaidKey); set => MGEncryptedData.SetInt(PaidKey, value); }

    string PaidKey => key + "Paid" + Code;

    /// <summary>Friends for whom nothing was claimed yet.</summary>
    public int Due => Math.Max(0, Guests - Paid);

    /// <summary>Asks the server who has come. False when it cannot be reached.</summary>
    public void Ask(Action<bool> done) => GameRequests.mInvitation.Read(isClan, reply =>
    {
        if (reply != null)
        {
            // Older versions counted them whatever the code was.
            if (MGEncryptedData.GetInt(key + "Paid") is > 0 and var paid && Code != "")
            {
                MGEncryptedData.DeleteKey(key + "Paid");
                Paid = paid;
            }
            MGEncryptedData.SetString(key, reply.code);
            Guests = reply.guests;
        }
        done(reply != null);
    });

    /// <summary>Who has given no code away expects nobody.</summary>
    public void AskIfGiven()
    {
        if (Code != "")
            Ask(static _ => { });
    }

    public RewardList? Claim()
    {
        int due = Due;
        if (due == 0)
            return null;
        RewardList rewards = new RewardList().Grant(Reward, due * Amount, TransactionSource.InviteFriends);
        Paid += due;
        AchievementManager.getFBFriend += due;
        MGEncryptedData.Save(false);
        return rewards;
    }
}

public sealed class ReadInvitation : RequestBehaviour<ReadInvitationRequest, ReadInvitationResponse>
{
    public void Read(bool isClan, Action<ReadInvitationResponse?> answered) =>
        Ask(new() { isClan = isClan }, reply => answered(reply is { status: ReplyStatus.Ok } ? reply : null));
}

public partial class GameRequests
{
    public static ReadInvitation mInvitation => Sender<ReadInvitation>();
}
