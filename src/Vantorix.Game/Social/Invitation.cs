namespace Vantorix.Game;

/// <summary>An invitation code for friends. The player gets a reward for each friend who uses it.</summary>
public sealed class Invitation
{
    public static readonly Invitation ToGame = new(false, TypeRewardAll.CRYSTAL, 5, "Invitation");
    public static readonly Invitation ToClan = new(true, TypeRewardAll.CLAN_GOLD, 50, "ClanInvitation");

    readonly bool isClan;
    readonly string key;

    Invitation(bool isClan, TypeRewardAll reward, int amount, string key)
    {
        this.isClan = isClan;
        Reward = reward;
        Amount = amount;
        this.key = key;
        World.OnReset(() => FriendCount = 0);
    }

    public TypeRewardAll Reward { get; }
    public int Amount { get; }

    /// <summary>Empty until the server has issued a code.</summary>
    public string Code => MGEncryptedData.GetString(key);

    public int FriendCount { get; private set; }

    /// <summary>
    /// Number of friends whose reward was claimed, for this code. The code differs between servers, and a guest gets a
    /// new one if an account has taken over the old one.
    /// </summary>
    int RewardedCount
    {
        get => MGEncryptedData.GetInt(RewardedCountKey);
        set => MGEncryptedData.SetInt(RewardedCountKey, value);
    }

    string RewardedCountKey => key + "Paid" + Code;

    /// <summary>Number of friends whose reward can be claimed.</summary>
    public int ClaimableCount => Math.Max(0, FriendCount - RewardedCount);

    /// <summary>
    /// Requests the code and the number of friends who have used it. Calls back with false if the server cannot be
    /// reached.
    /// </summary>
    public void RequestStatus(Action<bool> done) =>
        GameRequests.mInvitation.Read(
            isClan,
            reply =>
            {
                if (reply != null)
                {
                    // Older versions stored a single number for all codes.
                    string oldKey = key + "Paid";
                    int oldCount = MGEncryptedData.GetInt(oldKey);
                    if (oldCount > 0 && Code != "")
                    {
                        MGEncryptedData.DeleteKey(oldKey);
                        RewardedCount = oldCount;
                    }
                    MGEncryptedData.SetString(key, reply.code);
                    FriendCount = reply.guests;
                }
                done(reply != null);
            }
        );

    /// <summary>Updates the number of friends. Without a code, nobody can have used it.</summary>
    public void UpdateIfIssued()
    {
        if (Code != "")
            RequestStatus(static _ => { });
    }

    public RewardList? Claim()
    {
        int due = ClaimableCount;
        if (due == 0)
            return null;
        RewardList rewards = new RewardList().Grant(Reward, due * Amount, TransactionSource.InviteFriends);
        RewardedCount += due;
        AchievementManager.getFBFriend += due;
        MGEncryptedData.Save(false);
        return rewards;
    }
}

public sealed class ReadInvitation : RequestBehaviour<ReadInvitationRequest, ReadInvitationResponse>
{
    public void Read(bool isClan, Action<ReadInvitationResponse?> answered) =>
        SendRequest(new() { isClan = isClan }, reply => answered(reply is { status: ReplyStatus.Ok } ? reply : null));
}

public partial class GameRequests
{
    public static ReadInvitation mInvitation => Sender<ReadInvitation>();
}
