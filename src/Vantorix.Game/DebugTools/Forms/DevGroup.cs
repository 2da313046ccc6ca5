namespace Vantorix.Game;

/// <summary>A group of rows below a header. A click on the header folds or unfolds it.</summary>
sealed class DevGroup(string name, DevRow[] rows, bool isFolded = false)
{
    bool isFolded = isFolded;
    GameObject? header;
    readonly List<GameObject> rowObjects = [];
    readonly List<(GameObject Row, RowRefresher Refresh)> refreshers = [];

    /// <summary>Adds the header and the rows to a column.</summary>
    public void Build(DevForm form, Transform column)
    {
        Button headerButton = form.AddGroupHeader(column, name, out Text arrow);
        header = headerButton.GameObject;
        foreach (DevRow row in rows)
        {
            GameObject rowObject = column
                .AddPart<UIRect>(row.Name, Vector2.Zero, new Vector2(form.Width, form.RowHeight))
                .GameObject;
            if (row.Build(form, rowObject.Transform) is { } refresh)
                refreshers.Add((rowObject, refresh));
            rowObjects.Add(rowObject);
        }
        headerButton.Clicked.SetOnlyListener(() => SetFolded(!isFolded, arrow));
        SetFolded(isFolded, arrow);
    }

    void SetFolded(bool on, Text arrow)
    {
        isFolded = on;
        rowObjects.ForEach(row => row.SetActive(!on));
        arrow.Value = on ? "▸" : "▾";
    }

    /// <summary>Shows or hides the whole group. It stays folded or unfolded as before.</summary>
    public void SetShown(bool on)
    {
        if (header == null || header.IsActiveSelf == on)
            return;
        header.SetActive(on);
        rowObjects.ForEach(row => row.SetActive(on && !isFolded));
    }

    /// <summary>Shows the current values in the visible rows.</summary>
    public void Refresh()
    {
        foreach ((GameObject row, RowRefresher refresh) in refreshers)
        {
            if (row.IsActive)
                refresh();
        }
    }
}

/// <summary>A scrollable column with several groups.</summary>
sealed class DevGroupList
{
    readonly DevGroup[] groups;

    public DevGroupList(DevForm form, Transform parent, Vector2 position, Vector2 size, IEnumerable<DevGroup> groups)
    {
        this.groups = [.. groups];
        VerticalLayout column = DevForm.AddScrollList(parent, position, size);
        foreach (DevGroup group in this.groups)
            group.Build(form, column.Transform);
    }

    /// <summary>Shows the current values. Call this every frame while the list is on the screen.</summary>
    public void Refresh() => Array.ForEach(groups, static group => group.Refresh());
}
