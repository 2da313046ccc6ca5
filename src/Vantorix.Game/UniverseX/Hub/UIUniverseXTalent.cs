namespace Vantorix.Game;

/// <summary>
/// The talent tree. It grows upwards from the first row at the bottom. Details of the selected talent are shown below
/// it.
/// </summary>
public sealed class UIUniverseXTalent : MGRecyclableList<int>
{
    const int VisibleRows = 5;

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
        RenderList([.. Enumerable.Range(0, UniverseXTalent.RowCount).Reverse()]);
        ScrollToHighestRow();
    }

    void ScrollToHighestRow()
    {
        float position = (UniverseXTalent.HighestRow - 1f) / (UniverseXTalent.RowCount - VisibleRows);
        recyclableScrollRect.NormalizedPosition = new Vector2(0, Math.Clamp(position, 0, 1));
        Refresh();
    }

    public void Select(UniverseXTalentSO? talent)
    {
        Selected = talent;
        detail.Show(talent);
        RefreshRows();
    }

    void RefreshRows()
    {
        GameObject content = recyclableScrollRect.Content!.GameObject;
        foreach (UIUniverseXTalentItem row in content.GetAllInChildren<UIUniverseXTalentItem>())
            row.UpdateUI();
    }

    void OnUnlock()
    {
        if (Selected is not { } talent)
            return;
        if (!UniverseXTalent.TryBuy(talent))
        {
            ToastManager.instance.Show(Localize("unix_talent_too_dear"));
            return;
        }
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_CLICK_GETCOINDAILY);
        learned.Show(talent);
        // Keep the next row of the main branch in view. In a side branch, the list stays where it is.
        if (talent.Side == TALENT_SIDE.Middle)
            ScrollToHighestRow();
        Select(UniverseXTalent.Next);
    }
}
