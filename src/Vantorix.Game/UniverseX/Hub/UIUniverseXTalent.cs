namespace Vantorix.Game;

/// <summary>The talent tree. Its root is at the foot of the list; the talent that was pressed is told of below.</summary>
public sealed class UIUniverseXTalent : MGRecyclableList<int>
{
    public UIUniverseXTalentDetail detail = null!;
    public UIUniverseXTalentPopup learned = null!;

    public UniverseXTalentSO? Selected { get; private set; }

    protected override void Start()
    {
        base.Start();
        detail.unlock.OnClick.Set(OnUnlock);
    }

    protected override void OnEnable()
    {
        Select(UniverseXTalent.Next);
        RenderList([.. Enumerable.Range(0, UniverseXTalent.Rows).Reverse()]);
        ShowHighest();
    }

    void ShowHighest()
    {
        recyclableScrollRect.Normalized = new Vector2(0, Math.Clamp((UniverseXTalent.HighestRow - 1f) / (UniverseXTalent.Rows - 5), 0, 1));
        Refresh();
    }

    public void Select(UniverseXTalentSO? talent)
    {
        Selected = talent;
        detail.Show(talent);
        ShowAll();
    }

    void ShowAll()
    {
        foreach (UIUniverseXTalentItem row in recyclableScrollRect.Content!.GameObject.GetAllInChildren<UIUniverseXTalentItem>())
            row.UpdateUI();
    }

    void OnUnlock()
    {
        if (Selected is not { } talent)
            return;
        if (!UniverseXTalent.TryBuy(talent))
        {
            ToastManager.instance.Show(Say("unix_talent_too_dear"));
            return;
        }
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK_GETCOINDAILY);
        learned.Show(talent);
        // Row after row would climb out of sight; whoever learns in a branch stays there.
        if (talent.Side == TALENT_SIDE.Middle)
            ShowHighest();
        Select(UniverseXTalent.Next);
    }
}
