namespace Vantorix.Game;

/// <summary>An open letter. What it holds is taken with its button, or when it is closed.</summary>
public sealed class PopupOpenMail : SingletonPopup<PopupOpenMail>
{
    public Image fromAvatar = null!;
    public Text fromName = null!, txtTitle = null!, txtContent = null!, txtTime = null!;
    public PrizeTag[] itemMail = [];
    public GameObject ojReward = null!, claimed = null!;
    public Button btnClaim = null!, btnBlock = null!, btnGo = null!, btnAnswer = null!, btnClickAvatar = null!;

    Inbox data = new();
    Action changed = static () => { };

    /// <summary>With a second row of goods there is less room for words. For more of them the letter grows.</summary>
    const int GoodsOfRow = 6;
    const float Row = 84;

    public UIRect words = null!, paper = null!;

    bool HasGoods => data.itemsType.Length > 0;

    static void Click() => SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);

    public void Show(Inbox letter, Action changed)
    {
        (data, this.changed) = (letter, changed);
        bool isPersonal = letter.userId != "";
        fromAvatar.Sprite = MailHome.FaceOf(letter);
        (fromName.Value, txtTime.Value) = (MailHome.SenderOf(letter), MailHome.AgeOf(letter.time));
        (txtTitle.Value, txtContent.Value) = (MailHome.Words(letter.title, letter), MailHome.Words(letter.text, letter));
        Prize[] goods = [.. MailGoods.In(letter)];
        ojReward.SetActive(goods.Length > 0);
        for (int i = 0; i < itemMail.Length; i++)
            itemMail[i].Show(goods.ElementAtOrDefault(i));
        if ((goods.Length - 1) / GoodsOfRow is > 0 and var more)
        {
            UIRect shelf = ojReward.Get<UIRect>()!;
            shelf.SizeDelta += new Vector2(0, more * Row);
            shelf.AnchoredPosition += new Vector2(0, more * Row / 2);
            words.SizeDelta -= new Vector2(0, Row);
            words.AnchoredPosition += new Vector2(0, Row / 2);
            paper.SizeDelta += new Vector2(0, (more - 1) * Row);
        }
        btnBlock.GameObject.SetActive(isPersonal);
        btnAnswer.GameObject.SetActive(isPersonal);
        btnGo.GameObject.SetActive(letter.linkAttach != "");
        btnClaim.OnClick.Set(ClickClaim);
        btnBlock.OnClick.Set(ClickBlock);
        btnAnswer.OnClick.Set(ClickAnswer);
        btnGo.OnClick.Set(ClickGo);
        btnClickAvatar.Enabled = isPersonal;
        btnClickAvatar.OnClick.Set(() => ProfileBehaviour.Visit(data.userId));
        ShowClaim();
        Show(null, true, null);
        if (!letter.read && !HasGoods)
            GameRequests.AskClan(new ReadInboxRequest { ibId = letter.ibId }, _ => MarkRead());
    }

    void ShowClaim()
    {
        btnClaim.GameObject.SetActive(HasGoods && !data.read);
        claimed.SetActive(HasGoods && data.read);
    }

    void MarkRead()
    {
        data.read = true;
        changed();
    }

    void Take() => ClanDeals.Make(ClanDeals.OpenLetter, new() { ibId = data.ibId }, () =>
    {
        MarkRead();
        if (this.IsAlive())
            ShowClaim();
    });

    void ClickClaim()
    {
        Click();
        Take();
    }

    public void ClickClose()
    {
        Click();
        Hide();
    }

    /// <summary>It closes first: without the server it keeps what it holds, and nobody has to stay with it.</summary>
    public override void Hide() => Hide(HasGoods && !data.read ? Take : null);

    void ClickBlock()
    {
        Click();
        Blocking.Ask(data.userId, data.name, () =>
        {
            if (this.IsAlive())
                Hide();
        });
    }

    void ClickAnswer()
    {
        Click();
        HideFor(() => PopupSendMail.Instance.Show(data.name, data.userId), () => Instance.Show(data, changed));
    }

    void ClickGo()
    {
        Click();
        Browser.Open(data.linkAttach);
    }
}
