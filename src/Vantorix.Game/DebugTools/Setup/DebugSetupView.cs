namespace Vantorix.Game;

/// <summary>User interface of the start screen for developers.</summary>
sealed class DebugSetupView
{
    static readonly DevForm Form = new(width: 672, rowHeight: 48, fontSize: 24);

    readonly DebugSetup setup;
    readonly Action refreshRows;
    readonly Text statusText;

    public GameObject Warning { get; }
    public GameObject Loading { get; }

    public DebugSetupView(GameObject screen, DebugSetup setup)
    {
        this.setup = setup;
        screen.Add<Canvas>();
        Transform root = screen.Transform;
        DevForm.AddBox(root, "Back", Vector2.Zero, Vector2.Zero, DevForm.BackgroundColor).Rect.Stretch();
        root.AddText("Start a test", new Vector2(0, 592), new Vector2(660, 60), 34).FontWeight = FontWeight.Bold;
        refreshRows = Form.AddGroups(root, new Vector2(0, 40), new Vector2(Form.Width, 1020), setup.CreateControls());
        statusText = Form.AddText(root, "", new Vector2(0, -502), new Vector2(Form.Width, 40), Alignment.MiddleCenter);
        AddButton(root, "Save", new Vector2(-228, -572), 216, DevForm.ControlColor, setup.SaveSettings);
        AddButton(
            root,
            "Start the game",
            new Vector2(0, -572),
            216,
            DevForm.ControlColor,
            () => setup.LoadNextScene(false)
        );
        AddButton(root, "FIGHT", new Vector2(228, -572), 216, DevForm.AccentColor, setup.Fight);
        Warning = AddWarning(root);
        Loading = AddCover(root, "Loading");
        root.AddText("Loading…", Vector2.Zero, new Vector2(400, 60), 34).Transform.SetParent(Loading.Transform);
        Loading.SetActive(false);
    }

    static void AddButton(Transform parent, string text, Vector2 position, float width, Color color, Action onClick)
    {
        Button button = Form.AddButton(parent, text, position, new Vector2(width, 76), onClick);
        button.Get<Image>()!.Color = color;
        button.GetInChildren<Text>()!.FontWeight = FontWeight.Bold;
    }

    static GameObject AddCover(Transform parent, string name)
    {
        Image cover = DevForm.AddBox(parent, name, Vector2.Zero, Vector2.Zero, DevForm.BackgroundColor.WithAlpha(0.9f));
        cover.Rect.Stretch();
        return cover.GameObject;
    }

    GameObject AddWarning(Transform root)
    {
        GameObject cover = AddCover(root, "Warning");
        cover.Transform.AddText("Your changes are not saved.", new Vector2(0, 80), new Vector2(600, 60), 30);
        AddButton(cover.Transform, "Go back", new Vector2(-150, -20), 270, DevForm.AccentColor, setup.CloseWarning);
        AddButton(
            cover.Transform,
            "Start without it",
            new Vector2(150, -20),
            270,
            DevForm.ControlColor,
            () => setup.LoadNextScene(true)
        );
        cover.SetActive(false);
        return cover;
    }

    public void Refresh()
    {
        refreshRows();
        ShowStatus();
    }

    public void ShowStatus()
    {
        statusText.Value = setup.SaveStatus;
        statusText.Color =
            setup.SaveStatus == DebugSetup.SavedStatus ? Color.FromHex("#4CE08A") : Color.FromHex("#FF6A6A");
    }
}
