/*
 * Builds the whole screen once in the constructor and keeps only the parts that change later. The
 * buttons call straight into DebugSetup, which in turn shows the two covers, Warning and Loading.
 * Nothing notifies the view of changes: DebugSetup calls Refresh in LateUpdate, and the rows and
 * the status are then read anew.
 */
namespace Vantorix.Game;

/// <summary>User interface of the start screen for developers.</summary>
sealed class DebugSetupView
{
    const float ButtonGap = 12;

    /// <summary>Size of the buttons at the bottom of the screen.</summary>
    static readonly Vector2 ButtonSize = new(216, 76);

    static readonly Color SavedColor = Color.FromHex("#4CE08A");
    static readonly Color UnsavedColor = Color.FromHex("#FF6A6A");
    static readonly DevForm Form = new(width: 672, rowHeight: 48, fontSize: 24);

    readonly DebugSetup setup;
    readonly DevGroupList groupList;
    readonly Text statusText;

    /// <summary>Asks whether to start the game although there are unsaved changes.</summary>
    public GameObject Warning { get; }

    /// <summary>
    /// DebugSetup shows it just before a battle or the game starts. After the constructor, nothing
    /// here hides it again.
    /// </summary>
    public GameObject Loading { get; }

    public DebugSetupView(GameObject screen, DebugSetup setup)
    {
        this.setup = setup;
        screen.Add<Canvas>();
        Transform root = screen.Transform;
        DevForm.AddBox(root, "Back", Vector2.Zero, Vector2.Zero, DevForm.BackgroundColor).Rect.Stretch();
        root.AddText("Start a test", new Vector2(0, 592), new Vector2(660, 60), 34).FontWeight = FontWeight.Bold;
        groupList = new(Form, root, new Vector2(0, 40), new Vector2(Form.Width, 1020), setup.CreateRows());
        statusText = Form.AddText(root, "", new Vector2(0, -502), new Vector2(Form.Width, 40), Alignment.MiddleCenter);
        AddMainButton(root, "Save", column: -1, DevForm.ControlColor, setup.SaveSettings);
        AddMainButton(root, "Start the game", column: 0, DevForm.ControlColor, setup.StartGame);
        AddMainButton(root, "FIGHT", column: 1, DevForm.AccentColor, setup.Fight);
        Warning = AddWarning(root);
        Loading = AddCover(root, "Loading");
        // Moved under the cover, so that it appears and disappears with it.
        root.AddText("Loading…", Vector2.Zero, new Vector2(400, 60), 34).Transform.SetParent(Loading.Transform);
        Loading.SetActive(false);
    }

    /// <summary>Adds one of the buttons at the bottom of the screen.</summary>
    /// <param name="column">
    /// 0 for the middle one, -1 for the one to the left of it, and 1 for the one to the right.
    /// </param>
    static void AddMainButton(Transform root, string text, int column, Color color, Action onClick)
    {
        // Neighbours are 216 + 12 = 228 apart, so the columns lie at -228, 0 and 228. Three
        // buttons and two gaps take 3 * 216 + 2 * 12 = 672, the width of the form.
        Vector2 position = new(column * (ButtonSize.X + ButtonGap), -572);
        AddButton(root, text, position, ButtonSize.X, color, onClick);
    }

    static void AddButton(Transform parent, string text, Vector2 position, float width, Color color, Action onClick)
    {
        // Only the width varies; the height remains that of ButtonSize.
        Button button = Form.AddButton(parent, text, position, ButtonSize with { X = width }, onClick);
        // Relies on the form's buttons having an image, and a text in themselves or their
        // children.
        button.Get<Image>()!.Color = color;
        button.GetInChildren<Text>()!.FontWeight = FontWeight.Bold;
    }

    /// <summary>
    /// Fills its parent at 90% opacity, so that the screen stays faintly visible. The cover is not
    /// hidden yet; the callers do that once its content is added.
    /// </summary>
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
        // Goes past the check of IsSaved that brought up this warning. StartGame would only show
        // it again.
        AddButton(
            cover.Transform,
            "Start without them",
            new Vector2(150, -20),
            270,
            DevForm.ControlColor,
            setup.StartGameAsSaved
        );
        cover.SetActive(false);
        return cover;
    }

    public void Refresh()
    {
        groupList.Refresh();
        ShowStatus();
    }

    void ShowStatus()
    {
        // Text and color both depend on IsSaved, so they cannot disagree.
        statusText.Value = setup.SaveStatus;
        statusText.Color = setup.IsSaved ? SavedColor : UnsavedColor;
    }
}
