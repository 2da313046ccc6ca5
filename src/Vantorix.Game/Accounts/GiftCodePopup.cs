using System.Text.Json;

namespace Vantorix.Game;

/// <summary>The dialog for entering a gift code.</summary>
public sealed class GiftCodePopup : SingletonPopup<GiftCodePopup>
{
    public InputField CodeInput = null!;
    public Text ProblemText = null!;
    public Button OkButton = null!;

    protected override InputField RequestedField => CodeInput;

    protected override void Start()
    {
        base.Start();
        CodeInput.OnChanged.Add(_ => ProblemText.Value = "");
        CodeInput.OnSubmit.Add(_ => OkButton.Click());
    }

    public void Show()
    {
        ProblemText.Value = "";
        ShowOnTop();
    }

    /// <summary>Commands that support staff ask players to type here.</summary>
    static readonly (string Word, Action<string> Run)[] SupportCommands =
    [
        (
            "pw:",
            static password =>
                GameRequests.Ping.TryPassword(
                    password,
                    static isTaken => ToastManager.Instance.Show(Localize(isTaken ? "proof_taken" : "proof_refused"))
                )
        ),
        ("newgame", static _ => AccountPopup.Instance.Show(forSupport: true)),
        ("gendeviceid", static _ => SaveDataLoader.AskAndBecomeNewPlayer()),
    ];

    /// <summary>Runs the text if it is a command. Returns false if not.</summary>
    bool TryRunSupportCommand()
    {
        string text = CodeInput.Value.Trim();
        foreach ((string word, Action<string> run) in SupportCommands)
        {
            // A colon at the end of the word means that an argument follows.
            bool isTyped = word.EndsWith(':')
                ? text.StartsWith(word, StringComparison.OrdinalIgnoreCase)
                : text.Equals(word, StringComparison.OrdinalIgnoreCase);
            if (!isTyped)
                continue;
            Hide(() => run(text[word.Length..]));
            return true;
        }
        return false;
    }

    public void RedeemTypedCode()
    {
        SoundManager.PlayClick();
        if (CodeInput.Value.Trim() == "" || TryRunSupportCommand())
            return;
        OkButton.Interactable = false;
        ShowMessage("gift_code_asking");
        GameRequests.GiftCode.RedeemCode(
            CodeInput.Value,
            rewards =>
            {
                if (this.IsAlive())
                    Hide(() => RewardPopup.Instance.Show(rewards));
                else
                    RoutineHost.Run(GiftLink.ShowRewards(rewards));
            },
            ShowError
        );
    }

    void ShowError(string reason)
    {
        if (!this.IsAlive())
            return;
        OkButton.Interactable = true;
        ShowMessage(reason);
        CodeInput.FocusAndSelect();
    }

    void ShowMessage(string key) => ProblemText.Value = Localize(key);

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}

public sealed class GiftCodeBehaviour : RequestBehaviour<GetGiftcodeAwardRequest, GetGiftcodeAwardResponse>
{
    /// <summary>Text keys of the reasons why a code brings nothing.</summary>
    public const string NoServerReason = "txt_msg_server_error";
    public const string WrongCodeReason = "gift_code_wrong";

    const string GrantedTitlesKey = "TitGiftCode";
    const char TitleSeparator = '\n';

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
    public void RedeemCode(string code, Action<RewardList> granted, Action<string> failed) =>
        SendRequest(
            new() { Code = code, AccountSummary = GameContext.Instance.AccountAtStart },
            reply =>
            {
                string? outcome = reply is { Status: ReplyStatus.Ok }
                    ? TextKeyByOutcome.GetValueOrDefault(reply.InvitationOutcome)
                    : null;
                if (reply is not { Status: ReplyStatus.Ok, Gift: { } gift } || GrantGift(gift) is not { } rewards)
                {
                    failed(outcome ?? (reply == null ? NoServerReason : WrongCodeReason));
                    return;
                }
                granted(rewards);
                if (outcome != null)
                    ToastManager.Instance.Show(Localize(outcome));
            }
        );

    /// <summary>
    /// Grants the gift. Returns null if it is unreadable, or if one with the same title was granted before, whatever
    /// its code.
    /// </summary>
    internal static RewardList? GrantGift(GiftCode gift)
    {
        if (gift.Code == FirstGiftCodePopup.FirstCode)
            FirstGiftCodePopup.MarkFirstCodeUsed();
        string[] titles = SaveData.GetString(GrantedTitlesKey).Split(TitleSeparator);
        if (titles.Contains(gift.Title))
            return null;
        if (ParseItems(gift.ItemsJson) is not { } items)
            return null;
        RewardList rewards = new() { Title = TitleOf(gift) };
        foreach ((string name, int amount) in items)
        {
            if (Enum.TryParse(name, out RewardType id) && amount > 0)
                rewards.Grant(id, amount, TransactionSource.GiftCode);
        }
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogGiftCode(gift.Code, rewards.BindingToken);
        SaveData.SetString(GrantedTitlesKey, string.Join(TitleSeparator, titles.Append(gift.Title)));
        return rewards;
    }

    /// <summary>Built-in gifts have translated titles. Those of a server's operator are shown as written.</summary>
    static string TitleOf(GiftCode gift) =>
        LocalizationManager.Instance.GetTextOrDefault(
            "gift_named_" + gift.Title.ToLowerInvariant().Replace(' ', '_'),
            Text.Escape(gift.Title)
        );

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

public partial class GameRequests
{
    public static GiftCodeBehaviour GiftCode => GetOrAddBehaviour<GiftCodeBehaviour>();
}
