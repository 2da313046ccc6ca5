namespace Vantorix.Game;

/// <summary>
/// An invitation for friends, to the game or to the player's clan. It consists of a code, and the player gets a reward
/// for each friend who uses it.
/// </summary>
public sealed class Invitation
{
    public static readonly Invitation ToGame = new(isClan: false, RewardType.Crystal, amount: 5, "Invitation");
    public static readonly Invitation ToClan = new(isClan: true, RewardType.ClanGold, amount: 50, "ClanInvitation");

    const string RewardedCountSuffix = "Paid";

    readonly bool isClan;
    readonly string codeKey;

    Invitation(bool isClan, RewardType reward, int amount, string codeKey)
    {
        this.isClan = isClan;
        this.codeKey = codeKey;
        Reward = reward;
        RewardAmount = amount;
        World.OnReset(() => FriendCount = 0);
    }

    public RewardType Reward { get; }

    /// <summary>The reward for a single friend.</summary>
    public int RewardAmount { get; }

    /// <summary>Empty until the server has issued a code.</summary>
    public string Code => SaveData.GetString(codeKey);

    /// <summary>Number of friends who have used the code.</summary>
    public int FriendCount { get; private set; }

    /// <summary>
    /// Number of friends whose reward was claimed. Each code has its own number, because the friends are counted by
    /// code, too. A player gets another code on another server, or as a guest if an account has taken over the old one.
    /// </summary>
    int RewardedCount
    {
        get => SaveData.GetInt(RewardedCountKey);
        set => SaveData.SetInt(RewardedCountKey, value);
    }

    string RewardedCountKey => codeKey + RewardedCountSuffix + Code;

    /// <summary>Number of friends whose reward can be claimed.</summary>
    public int ClaimableCount => Math.Max(0, FriendCount - RewardedCount);

    /// <summary>
    /// Requests the code and the number of friends who have used it. Calls back with false if the server cannot be
    /// reached.
    /// </summary>
    public void RequestStatus(Action<bool> done) =>
        GameRequests.Send<ReadInvitationResponse>(
            new ReadInvitationRequest { IsForClan = isClan },
            reply =>
            {
                if (reply is not { Status: ReplyStatus.Ok })
                {
                    done(false);
                    return;
                }
                ConvertOldRewardedCount();
                SaveData.SetString(codeKey, reply.Code);
                FriendCount = reply.JoinedPlayerCount;
                done(true);
            }
        );

    /// <summary>Older versions stored a single number for all codes. It belongs to the present one.</summary>
    void ConvertOldRewardedCount()
    {
        string oldKey = codeKey + RewardedCountSuffix;
        int oldCount = SaveData.GetInt(oldKey);
        if (oldCount <= 0 || Code == "")
            return;
        SaveData.DeleteKey(oldKey);
        RewardedCount = oldCount;
    }

    /// <summary>Updates the number of friends. Without a code, there cannot be any, so it does nothing.</summary>
    public void UpdateIfIssued()
    {
        if (Code != "")
            RequestStatus(static _ => { });
    }

    /// <summary>Grants the rewards for all friends that are due. Returns null if there are none.</summary>
    public RewardList? Claim()
    {
        int due = ClaimableCount;
        if (due == 0)
            return null;
        RewardList rewards = new RewardList().Grant(Reward, due * RewardAmount, TransactionSource.InviteFriends);
        RewardedCount += due;
        AchievementManager.FriendsAdded += due;
        SaveData.Save();
        return rewards;
    }
}
