namespace Vantorix.Game;

// The page with buttons, switches, fields and a dialog. A line at the top reports what was used.
public static partial class ControlGallery
{
    static void BuildControls(Transform page)
    {
        Text report = page.AddText("Touch anything", new Vector2(0, 520), new Vector2(660, 40));
        report.Color = GalleryParts.DimColor;
        AddButtons(page, report);
        AddToggles(page, report);
        AddSlider(page, report);
        AddInputFields(page, report);
        AddDropdown(page, report);
        page.AddButton(
            "Open a dialog",
            new Vector2(0, -260),
            new Vector2(320, 90),
            () => BuildDialog(page, report),
            "ui/button-special"
        );
    }

    static void AddButtons(Transform page, Text report)
    {
        string[] styles = ["primary", "secondary", "success", "danger", "special", "disabled"];
        for (int i = 0; i < styles.Length; i++)
        {
            string style = styles[i];
            Button button = page.AddButton(
                style,
                new Vector2((i % 3 - 1) * 225, 440 - i / 3 * 100),
                new Vector2(210, 84),
                () => report.Value = $"Pressed: {style}",
                $"ui/button-{style}"
            );
            button.Interactable = style != "disabled";
        }
    }

    static void AddToggles(Transform page, Text report)
    {
        Toggle sound = page.AddToggle(
            "ui/toggle-on",
            "ui/toggle-off",
            new Vector2(-260, 230),
            Sprite.Load("ui/toggle-on").Size * Camera.PixelsPerUnit
        );
        sound.Changed.Add(on => report.Value = on ? "Switched on" : "Switched off");
        Toggle check = page.AddToggle(
            "ui/checkbox-on",
            "ui/checkbox-off",
            new Vector2(-130, 230),
            Sprite.Load("ui/checkbox-on").Size * Camera.PixelsPerUnit
        );
        check.IsOn = true;
        ToggleGroup group = page.AddPart<ToggleGroup>("Group", Vector2.Zero, Vector2.Zero);
        for (int i = 0; i < 3; i++)
        {
            int number = i + 1;
            Toggle radio = page.AddToggle(
                "ui/radio-on",
                "ui/radio-off",
                new Vector2(i * 80, 230),
                Sprite.Load("ui/radio-on").Size * Camera.PixelsPerUnit
            );
            radio.Group = group;
            radio.IsOn = i == 0;
            radio.Changed.Add(on =>
            {
                if (on)
                    report.Value = $"Choice {number} of 3";
            });
        }
    }

    static void AddSlider(Transform page, Text report)
    {
        Slider slider = page.AddSlider(new Vector2(0, 140), 600);
        slider.SetWithoutEvent(0.4f);
        slider.Changed.Add(value => report.Value = $"{value:P0}");
    }

    static void AddInputFields(Transform page, Text report)
    {
        InputField nameField = page.AddInputField(
            "Your name, in any language",
            new Vector2(0, 50),
            new Vector2(640, 72)
        );
        nameField.Name = "NameField";
        nameField.MaxLength = 20;
        nameField.Submitted.Add(value => report.Value = $"Entered: {Text.Escape(value)}");
        InputField passwordField = page.AddInputField("Password", new Vector2(-165, -40), new Vector2(310, 72));
        passwordField.ContentType = ContentType.Password;
        InputField numberField = page.AddInputField("Number", new Vector2(165, -40), new Vector2(310, 72));
        numberField.ContentType = ContentType.Integer;
    }

    static void AddDropdown(Transform page, Text report)
    {
        Image dropdownBox = page.AddImage("ui/panel-inset", new Vector2(0, -130), new Vector2(640, 72));
        Text dropdownLabel = dropdownBox.Transform.AddText(
            "",
            new Vector2(0, 0),
            new Vector2(600, 60),
            26,
            Alignment.MiddleLeft
        );
        Dropdown dropdown = dropdownBox.GameObject.Add<Dropdown>();
        dropdown.Name = "Languages";
        dropdown.Options = ["English", "Tiếng Việt", "Türkçe", "Русский", "العربية", "ไทย", "中文", "日本語", "한국어"];
        dropdown.Label = dropdownLabel;
        dropdown.ListSprite = Sprite.Load("ui/panel-card");
        dropdown.ListColor = Color.White;
        dropdownBox
            .Transform.AddImage("ui/arrow-down", new Vector2(284, 0), new Vector2(36, 36), ImageDrawMode.Simple)
            .KeepAspect = true;
        dropdown.Changed.Add(index => report.Value = dropdown.Options[index]);
    }

    static void BuildDialog(Transform page, Text report)
    {
        GameSpeed.Request("gallery", 0);
        Image shade = page.Root.AddPart<Image>("Dialog", Vector2.Zero, new Vector2(2000, 3000));
        shade.Color = Color.FromHex("#05071AB0");
        Image panel = shade.Transform.AddImage("ui/panel-dialog", Vector2.Zero, new Vector2(600, 420));
        panel.Transform.AddText(
            "The game behind stands still.\nA tap never reaches it.",
            new Vector2(0, 60),
            new Vector2(500, 200),
            30
        );
        panel.Transform.LocalScale = new Vector2(0.8f);
        panel.Transform.TweenScale(1, 0.25f).Ease(Ease.OutBack).RunWhilePaused();
        panel.Transform.AddButton(
            "Close",
            new Vector2(0, -120),
            new Vector2(240, 84),
            () =>
            {
                GameSpeed.Release("gallery");
                shade.GameObject.Destroy();
                report.Value = "Dialog closed";
            }
        );
    }
}
