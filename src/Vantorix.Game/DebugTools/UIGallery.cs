/*
 * Builds a canvas with a row of tabs above a page area, where each entry of the page table gives
 * one tab its name and the method that fills the page. Turning a tab on empties the page area and
 * runs that method, so just one page exists at a time. A new page needs only a new entry in the
 * table.
 */
namespace Vantorix.Game;

/// <summary>A scene that shows every control and every writing system, page by page.</summary>
public static partial class UIGallery
{
    static readonly (string Name, Action<Transform> Build)[] Pages =
    [
        ("Controls", Controls),
        ("Texts", Texts),
        ("Pictures", Pictures),
        ("Lists", Lists),
    ];

    public static void Build()
    {
        GameObject root = new("UIGallery");
        root.Add<Canvas>();
        Image back = root.Transform.Add<Image>("Back", Vector2.Zero, Vector2.Zero);
        back.Rect.Stretch();
        back.Color = Color.Hex("#0B1030");

        UIRect page = root.Transform.Add<UIRect>("Page", Vector2.Zero, Vector2.Zero);
        page.Stretch(top: 100);
        HorizontalLayout bar = root.Transform.Add<HorizontalLayout>("Tabs", new Vector2(0, 585), new Vector2(700, 72));
        bar.FillAlong = bar.FillAcross = true;
        bar.Spacing = 6;
        ToggleGroup group = bar.GameObject.Add<ToggleGroup>();
        foreach ((string name, Action<Transform> build) in Pages)
        {
            Toggle tab = bar.Transform.Add<Toggle>(name, Vector2.Zero, new Vector2(160, 72));
            tab.GameObject.Add<Image>().Color = Color.Clear;
            tab.OffMark = AddTabImage(tab, "ui/tab-idle");
            tab.OnMark = AddTabImage(tab, "ui/tab-active");
            tab.Transform.AddText(name, Vector2.Zero, new Vector2(150, 40)).FontWeight = FontWeight.Bold;
            tab.Group = group;
            // A change of tab also reports the old one as turned off, which must not build a page.
            tab.OnChanged.Add(on =>
            {
                if (on)
                    Show(page.Transform, build);
            });
        }
        // Comes last because the listeners must be attached by now: turning on the first tab is
        // what shows the first page.
        bar.Transform.Child(0).GameObject.Get<Toggle>()!.IsOn = true;
    }

    static GameObject AddTabImage(Toggle tab, string sprite)
    {
        Image image = tab.Transform.AddImage(sprite, Vector2.Zero, Vector2.Zero);
        image.Rect.Stretch();
        return image.GameObject;
    }

    static void Show(Transform page, Action<Transform> build)
    {
        // DestroyNow takes the child away at once. With a delayed removal, ChildCount would not
        // fall and this loop would not end.
        while (page.ChildCount > 0)
            page.Child(0).GameObject.DestroyNow();
        build(page);
    }
}
