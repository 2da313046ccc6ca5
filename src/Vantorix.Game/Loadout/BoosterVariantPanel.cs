namespace Vantorix.Game;

/// <summary>Lists the variants of a bomb or shield, if the player owns a special one.</summary>
public sealed class BoosterVariantPanel : Component
{
    public Button[] VariantButtons = [];

    /// <summary>Called with the number of the variant that the player has clicked.</summary>
    internal Action<LoadoutBooster, int> Chosen = null!;

    LoadoutBooster? shownBooster;

    /// <summary>The booster whose variants are listed; null while the panel is closed.</summary>
    internal LoadoutBooster? OpenBooster => GameObject.IsActiveSelf ? shownBooster : null;

    /// <param name="boosterButton">The panel appears above this button.</param>
    /// <param name="frame">The panel does not reach beyond this frame.</param>
    internal void Show(LoadoutBooster booster, Transform boosterButton, UIRect frame)
    {
        shownBooster = booster;
        GameObject.SetActive(true);
        for (int i = 0; i < VariantButtons.Length; i++)
        {
            VariantButtons[i].GameObject.SetActive(i < booster.Variants.Length);
            if (i < booster.Variants.Length)
                ShowVariant(VariantButtons[i], booster, i);
        }
        Place(boosterButton, frame, booster.Variants.Length);
    }

    void ShowVariant(Button button, LoadoutBooster booster, int variant)
    {
        Image icon = button.Transform.Find("Icon")!.GameObject.Get<Image>()!;
        Text neededPieces = button.Transform.Find("Count")!.GameObject.Get<Text>()!;
        bool isFree = variant == 0 && booster.IsFree;
        icon.Sprite = Sprite.Load(booster.Variants[variant].Sprite);
        neededPieces.Value = isFree ? "∞" : "x" + LoadoutBooster.GetRequiredPieces(variant);
        button.Interactable = booster.Variants[variant].IsOwned;
        button.Clicked.SetOnlyListener(() => Chosen(booster, variant));
    }

    void Place(Transform boosterButton, UIRect frame, int variantCount)
    {
        const float DistanceY = 150;
        const float VariantWidth = 136;
        const float Edge = 40;
        UIRect panel = Get<UIRect>()!;
        panel.SizeDelta = panel.SizeDelta with { X = variantCount * VariantWidth + Edge };
        float maxX = (frame.SizeDelta.X - panel.SizeDelta.X) / 2;
        Vector2 position = Transform.Parent!.ToLocal(boosterButton.Position);
        Transform.LocalPosition = new(Math.Clamp(position.X, -maxX, maxX), position.Y + DistanceY);
    }
}
