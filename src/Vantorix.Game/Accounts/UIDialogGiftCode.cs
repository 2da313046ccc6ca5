using System.Text.Json;

namespace Vantorix.Game;

/// <summary>The dialog for entering a gift code.</summary>
public sealed class UIDialogGiftCode : SingletonPopup<UIDialogGiftCode>
{
    public InputField ifCode = null!;
    public Text txtProblem = null!;
    public Button btnOk = null!;

    protected override InputField RequestedField => ifCode;

    protected override void Start()
    {
        base.Start();
        ifCode.OnChanged.Add(_ => txtProblem.Value = "");
        ifCode.OnSubmit.Add(_ => btnOk.Click());
    }

    public void Show()
    {
        txtProblem.Value = "";
        ShowOnTop();
    }

    /// <summary>Commands that support staff ask players to type here.</summary>
    static readonly (string Word, Action<string> Run)[] Commands =
    [
        (
            "pw:",
            static password =>
                GameRequests.mPing.TryPassword(
                    password,
                    static isTaken => ToastManager.instance.Show(Localize(isTaken ? "proof_taken" : "proof_refused"))
                )
        ),
        ("newgame", static _ => DialogAccount.Instance.Show(forSupport: true)),
        ("gendeviceid", static _ => MGCryptoLoader.RandomizeDeviceId()),
    ];

    /// <summary>Runs the text if it is a command. Returns false if not.</summary>
    bool CheckSecret()
    {
        string text = ifCode.Value.Trim();
        foreach ((string word, Action<string> run) in Commands)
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

    public void checkcode()
    {
        SoundManager.PlayClick();
        if (ifCode.Value.Trim() == "" || CheckSecret())
            return;
        btnOk.Interactable = false;
        ShowMessage("gift_code_asking");
        GameRequests.mGiftCodeRequest.Request(
            ifCode.Value,
            rewards =>
            {
                if (this.IsAlive())
                    Hide(() => UIRewardAll.instance.Show(rewards));
                else
                    MGRoutineHost.StartCor(GiftLink.ShowRewards(rewards));
            },
            ShowError
        );
    }

    void ShowError(string reason)
    {
        if (!this.IsAlive())
            return;
        btnOk.Interactable = true;
        ShowMessage(reason);
        ifCode.FocusAndSelect();
    }

    void ShowMessage(string key) => txtProblem.Value = Localize(key);

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}

public sealed class GetGiftCodeRequest : RequestBehaviour<GetGiftcodeAwardRequest, GetGiftcodeAwardResponse>
{
    /// <summary>Text keys of the reasons why a code brings nothing.</summary>
    public const string NoServer = "txt_msg_server_error";
    public const string WrongCode = "gift_code_wrong";

    const string TitlesKey = "TitGiftCode";
    const char Between = '\n';

    static readonly Dictionary<InvitationOutcome, string> Outcomes = new()
    {
        [InvitationOutcome.Friends] = "invite_friends_now",
        [InvitationOutcome.InClan] = "invite_in_clan",
        [InvitationOutcome.AskedClan] = "invite_asked_clan",
    };

    /// <summary>
    /// Grants what the code brings, or reports why it brings nothing. A second invitation code only connects the player
    /// with friends and the clan.
    /// </summary>
    public void Request(string code, Action<RewardList> granted, Action<string> failed) =>
        SendRequest(
            new() { code = code, uf = GameContext.Instance.UserFootprint },
            reply =>
            {
                string? outcome = reply is { status: ReplyStatus.Ok } ? Outcomes.GetValueOrDefault(reply.met) : null;
                if (reply is not { status: ReplyStatus.Ok, data: { } gift } || GrantGift(gift) is not { } rewards)
                {
                    failed(outcome ?? (reply == null ? NoServer : WrongCode));
                    return;
                }
                granted(rewards);
                if (outcome != null)
                    ToastManager.instance.Show(Localize(outcome));
            }
        );

    /// <summary>
    /// Grants the gift. Returns null if it is unreadable, or if one with the same title was granted before, whatever
    /// its code.
    /// </summary>
    internal static RewardList? GrantGift(Giftcode gift)
    {
        if (gift.code == UIFirstOpenGiftCode.FirstCode)
            UIFirstOpenGiftCode.MarkUsed();
        string[] titles = MGEncryptedData.GetString(TitlesKey).Split(Between);
        if (titles.Contains(gift.Tit))
            return null;
        if (Read(gift.Set1) is not { } items)
            return null;
        RewardList rewards = new() { Title = TitleOf(gift) };
        foreach ((string name, int amount) in items)
        {
            if (Enum.TryParse(name, out TypeRewardAll id) && amount > 0)
                rewards.Grant(id, amount, TransactionSource.GiftCode);
        }
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimGiftCode(gift.code, rewards.BindingToken);
        MGEncryptedData.SetString(TitlesKey, string.Join(Between, titles.Append(gift.Tit)));
        return rewards;
    }

    /// <summary>Built-in gifts have translated titles. Those of a server's operator are shown as written.</summary>
    static string TitleOf(Giftcode gift) =>
        LocalizationManager.Instance.GetLocalizedValueWithDefault(
            "gift_named_" + gift.Tit.ToLowerInvariant().Replace(' ', '_'),
            Text.Escape(gift.Tit)
        );

    static Dictionary<string, int>? Read(string json)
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
    public static GetGiftCodeRequest mGiftCodeRequest => Sender<GetGiftCodeRequest>();
}
