using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Sends gift codes to the server, and grants what they bring.</summary>
static class GiftCodeRequests
{
    /// <summary>Text key for a code that brings nothing because the server did not answer.</summary>
    public const string NoServerReason = "server_no_answer";

    /// <summary>Text key for a code that brings nothing because it is wrong or used up.</summary>
    public const string WrongCodeReason = "gift_code_wrong";

    /// <summary>The titles of all gifts granted so far are stored under this key.</summary>
    const string GrantedTitlesKey = "TitGiftCode";
    const char TitleSeparator = '\n';

    /// <summary>What to tell a player who has entered the invitation code of another.</summary>
    static readonly Dictionary<InvitationOutcome, string> TextKeyByOutcome = new()
    {
        [InvitationOutcome.Friends] = "invite_friends_now",
        [InvitationOutcome.InClan] = "invite_in_clan",
        [InvitationOutcome.AskedClan] = "invite_asked_clan",
    };

    /// <summary>Redeems a code, and grants the gift that it brings.</summary>
    /// <param name="onGranted">Receives the gift.</param>
    /// <param name="onNoGift">
    /// Called if there is no gift. Receives the text key of what to tell the player: why the code is useless, or that
    /// it has only made friends or led to a clan. This is what the second invitation code of a player does.
    /// </param>
    public static void Redeem(string code, Action<RewardList> onGranted, Action<string> onNoGift) =>
        GameRequests.Send<RedeemGiftCodeResponse>(
            new RedeemGiftCodeRequest { Code = code, AccountSummary = GameContext.Instance.AccountAtStart },
            reply =>
            {
                if (reply == null)
                    onNoGift(NoServerReason);
                else if (reply.Status != ReplyStatus.Ok)
                    onNoGift(WrongCodeReason);
                else
                    ApplyAcceptedCode(reply, onGranted, onNoGift);
            }
        );

    static void ApplyAcceptedCode(RedeemGiftCodeResponse reply, Action<RewardList> onGranted, Action<string> onNoGift)
    {
        string? invitationText = TextKeyByOutcome.GetValueOrDefault(reply.InvitationOutcome);
        RewardList? rewards = reply.Gift is { } gift ? GrantGift(gift) : null;
        if (rewards == null)
        {
            onNoGift(invitationText ?? WrongCodeReason);
            return;
        }
        onGranted(rewards);
        if (invitationText != null)
            ToastManager.Instance.Show(Localize(invitationText));
    }

    /// <summary>
    /// Grants the gift. Returns null if it is unreadable, or if one with the same title was granted before, whatever
    /// its code.
    /// </summary>
    internal static RewardList? GrantGift(RedeemedGift gift)
    {
        if (gift.Code == FirstGiftCodePopup.FirstCode)
            FirstGiftCodePopup.MarkFirstCodeUsed();
        string[] titles = SaveData.GetString(GrantedTitlesKey).Split(TitleSeparator);
        if (titles.Contains(gift.Title))
            return null;
        if (ParseItems(gift.ItemsJson) is not { } items)
            return null;
        RewardList rewards = new() { Title = GetTitle(gift) };
        foreach ((string name, int amount) in items)
        {
            if (StoredNames.TryParse(name, out RewardType type) && amount > 0)
                rewards.Grant(type, amount, TransactionSource.GiftCode);
        }
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogGiftCode(gift.Code, rewards.BindingToken);
        SaveData.SetString(GrantedTitlesKey, string.Join(TitleSeparator, titles.Append(gift.Title)));
        return rewards;
    }

    /// <summary>Built-in gifts have translated titles. Those of a server's operator are shown as written.</summary>
    static string GetTitle(RedeemedGift gift) =>
        LocalizationManager.Instance.GetTextOrDefault(
            "gift_code_reward_" + gift.Title.ToLowerInvariant().Replace(' ', '_'),
            Text.Escape(gift.Title)
        );

    /// <summary>Returns the amount of each reward by its name, or null if the text cannot be read.</summary>
    static Dictionary<string, int>? ParseItems(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, int>>(json);
        }
        catch (JsonException error)
        {
            Log.Error($"Cannot read the items of the gift code: {error.Message}");
            return null;
        }
    }
}
