namespace Vantorix.Game;

/// <summary>
/// The talent tree, with the first row at the bottom. Details of the selected talent are shown below it.
/// </summary>
public sealed class UniverseXTalentTab : RecycledList<int>
{
    const int VisibleRows = 5;

    public UniverseXTalentView DetailView = null!;
    public LearnedTalentPanel LearnedPanel = null!;

    public UniverseXTalent? Selected { get; private set; }

    protected override void Start()
    {
        base.Start();
        DetailView.LearnButton.Clicked.SetOnlyListener(LearnSelected);
    }

    protected override void OnEnable()
    {
        Select(UniverseXTalentTree.SuggestedTalent);
        ShowEntries([.. Enumerable.Range(0, UniverseXTalentTree.RowCount).Reverse()]);
        ScrollToHighestRow();
    }

    void ScrollToHighestRow()
    {
        float position = (UniverseXTalentTree.HighestRow - 1f) / (UniverseXTalentTree.RowCount - VisibleRows);
        ScrollView.ScrollPosition = new Vector2(0, Math.Clamp(position, 0, 1));
        RefreshVisibleRows();
    }

    public void Select(UniverseXTalent? talent)
    {
        Selected = talent;
        DetailView.Show(talent);
        RefreshRows();
    }

    void RefreshRows()
    {
        GameObject content = ScrollView.Content!.GameObject;
        foreach (UniverseXTalentRow row in content.GetAllInChildren<UniverseXTalentRow>())
            row.Refresh();
    }

    void LearnSelected()
    {
        if (Selected is not { } talent)
            return;
        if (!UniverseXTalentTree.TryLearn(talent))
        {
            ToastManager.Instance.Show(Localize("universe_x_talent_too_dear"));
            return;
        }
        SoundManager.Instance.PlayInterfaceSound(Sounds.GiftCollect);
        LearnedPanel.Show(talent);
        // Keep the next row of the main branch in view. Side branches can be far below it, so the list does not move.
        if (talent.Side == TalentSide.Middle)
            ScrollToHighestRow();
        Select(UniverseXTalentTree.SuggestedTalent);
    }
}
