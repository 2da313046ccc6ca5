namespace Vantorix.Game;

/// <summary>Where one chooses with whom to fly, and for how much: against whoever comes, or with a friend who knows the room's code.</summary>
public sealed class UIMatchTable : SingletonPopup<UIMatchTable>
{
    /// <summary>Four fly only who have flown with two, and are strong enough.</summary>
    const int PowerOfFour = 70_000;

    const float Low = 742, High = 940;

    public List<HangarTab> who = [], tabs = [];
    public OfferPicker picker = null!;
    public GameObject forFriends = null!;
    public UIRect frame = null!;
    public InputField code = null!;
    public Text txtGo = null!;

    int form;
    bool isFriend;

    /// <param name="isFriend">Begins with the codes.</param>
    public static void Open(bool isFriend)
    {
        UIMatchTable popup = Instance;
        (popup.form, popup.isFriend) = (0, isFriend);
        popup.Refresh();
        popup.Show(null, true, null);
    }

    protected override void Start()
    {
        for (int i = 0; i < who.Count; i++)
        {
            bool friend = i == 1;
            who[i].button.OnClick.Set(() => Choose(form, friend));
        }
        for (int i = 0; i < tabs.Count; i++)
        {
            int chosen = i;
            tabs[i].button.OnClick.Set(() => Choose(chosen, isFriend));
        }
        code.OnSubmit.Add(_ => ClickJoin());
    }

    static void Click() => SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);

    void Choose(int form, bool isFriend)
    {
        Click();
        if (form > 0 && (!MatchGate.HasFlown || ItemManager.combatPower < PowerOfFour))
        {
            ToastManager.instance.Show(MatchGate.HasFlown ? Say("match_needs_power", Number(PowerOfFour)) : Say("text_noti_play_pvp1_first"));
            return;
        }
        (this.form, this.isFriend) = (form, isFriend);
        Refresh();
    }

    void Refresh()
    {
        for (int i = 0; i < who.Count; i++)
            who[i].Show(i == (isFriend ? 1 : 0));
        for (int i = 0; i < tabs.Count; i++)
            tabs[i].Show(i == form);
        forFriends.SetActive(isFriend);
        frame.SizeDelta = frame.SizeDelta with { Y = isFriend ? High : Low };
        txtGo.Key = isFriend ? "table_open" : "table_fly";
        picker.Show(MatchOffer.Of(MatchOffer.Forms[form], isFriend));
    }

    /// <summary>A friend's room shows its code, and waits.</summary>
    public void ClickGo()
    {
        Click();
        picker.Enter(terms => Hide(() =>
        {
            if (isFriend)
                MatchFlow.Open(terms with { code = RoomCodes.Draw(terms) });
            else
                MatchFlow.Search(terms);
        }));
    }

    public void ClickJoin()
    {
        Click();
        MatchDoor.Join(code.Value);
    }

    public void ClickClose()
    {
        Click();
        Hide();
    }
}
