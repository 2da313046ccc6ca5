using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Sends gift codes to the server, and grants what they bring.</summary>
static class GiftCodeRequests
{
    /// <summary>Text key for a code that brings nothing because the server did not answer.</summary>
    public const string NoServerReason = "txt_msg_server_error";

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

    /// <summary>
    /// Grants what the code brings, or reports why it brings nothing. A second invitation code only connects the player
    /// with friends and the clan.
    /// </summary>
    public static void Redeem(string code, Action<RewardList> onGranted, Action<string> onFailed) =>
        GameRequests.Send<RedeemGiftCodeResponse>(
            new RedeemGiftCodeRequest { Code = code, AccountSummary = GameContext.Instance.AccountAtStart },
            reply =>
            {
                if (reply == null)
                    onFailed(NoServerReason);
                else
                    GrantOrExplain(reply, onGranted, onFailed);
            }
        );

    static void GrantOrExplain(RedeemGiftCodeResponse reply, Action<RewardList> onGranted, Action<string> onFailed)
    {
        bool isOk = reply.Status == ReplyStatus.Ok;
        string? invitationText = isOk ? TextKeyByOutcome.GetValueOrDefault(reply.InvitationOutcome) : null;
        RewardList? rewards = isOk && reply.Gift is { } gift ? GrantGift(gift) : null;
        if (rewards == null)
        {
            onFailed(invitationText ?? WrongCodeReason);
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
            "gift_named_" + gift.Title.ToLowerInvariant().Replace(' ', '_'),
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
