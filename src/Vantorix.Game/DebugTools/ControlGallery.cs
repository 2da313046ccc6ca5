/*
 * Builds the scene of the gallery: a canvas with a background, a row of tabs and an empty page
 * area. Each entry in Pages becomes a toggle, and a toggle that turns on calls ShowPage, which
 * empties the area and runs the entry's build method on it. A new page needs only a method that
 * takes the page's Transform, and an entry in Pages.
 */
namespace Vantorix.Game;

/// <summary>A scene that shows every control and every writing system, page by page.</summary>
public static partial class ControlGallery
{
    static readonly (string Name, Action<Transform> Build)[] Pages =
    [
        ("Controls", BuildControls),
        ("Texts", BuildTexts),
        ("Pictures", BuildPictures),
        ("Lists", BuildLists),
    ];

    public static void BuildScene()
    {
        GameObject root = new("ControlGallery");
        root.Add<Canvas>();
        Image back = root.Transform.AddPart<Image>("Back", Vector2.Zero, Vector2.Zero);
        back.Rect.Stretch();
        back.Color = Color.FromHex("#0B1030");

        UIRect page = root.Transform.AddPart<UIRect>("Page", Vector2.Zero, Vector2.Zero);
        page.Stretch(top: 100);
        HorizontalLayout bar = root.Transform.AddPart<HorizontalLayout>(
            "Tabs",
            position: new Vector2(0, 585),
            size: new Vector2(700, 72)
        );
        bar.FillAlong = bar.FillAcross = true;
        bar.Spacing = 6;
        ToggleGroup group = bar.GameObject.Add<ToggleGroup>();
        foreach ((string name, Action<Transform> build) in Pages)
        {
            Toggle tab = AddTab(bar.Transform, name);
            tab.Group = group;
            tab.Changed.Add(isOn =>
            {
                // A tab also reports when it goes off. Without this check, leaving a tab would
                // build its page again.
                if (isOn)
                    ShowPage(page.Transform, build);
            });
        }
        // Comes after the loop because the first page is built by the tab's handler, which has to
        // be attached by then.
        bar.Transform.GetChild(0).GameObject.Get<Toggle>()!.IsOn = true;
    }

    static Toggle AddTab(Transform bar, string name)
    {
        Toggle tab = bar.AddPart<Toggle>(name, position: Vector2.Zero, size: new Vector2(160, 72));
        tab.GameObject.Add<Image>().Color = Color.Transparent;
        tab.OffMark = AddTabImage(tab, "ui/tab-idle");
        tab.OnMark = AddTabImage(tab, "ui/tab-active");
        tab.Transform.AddText(name, position: Vector2.Zero, size: new Vector2(150, 40)).FontWeight = FontWeight.Bold;
        return tab;
    }

    static GameObject AddTabImage(Toggle tab, string sprite)
    {
        Image image = tab.Transform.AddImage(sprite, Vector2.Zero, Vector2.Zero);
        image.Rect.Stretch();
        return image.GameObject;
    }

    static void ShowPage(Transform page, Action<Transform> build)
    {
        // The loop ends only because DestroyNow removes the child at once. With a delayed removal
        // ChildCount would stay the same and the loop would never finish.
        while (page.ChildCount > 0)
            page.GetChild(0).GameObject.DestroyNow();
        build(page);
    }
}
