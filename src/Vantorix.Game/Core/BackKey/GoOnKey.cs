using System.Text.RegularExpressions;

namespace Vantorix.Game;

/// <summary>
/// Whoever flies by keys needs no mouse between two battles: Enter and Space press the golden or green button of what lies on top.
/// Whatever shows a price or a lock is left to the pointer, and so is what has only just appeared.
/// </summary>
[Priority(-100)]
public sealed partial class GoOnKey : Component
{
    const double JustAppeared = 0.4;

    const string NextLevel = "ui/level-next";

    /// <summary>The golden ones come first.</summary>
    static readonly string[] Looks = ["ui/button-primary", "ui/button-round-gold", "ui/button-success", NextLevel];

    /// <summary>An amount without a word.</summary>
    [GeneratedRegex(@"^\P{L}*\d\P{L}*$")]
    private static partial Regex Amount { get; }

    protected override void Update()
    {
        if ((Input.KeyDown(Key.Enter) || Input.KeyDown(Key.Space)) && (!GameManager.isPlaying || GameManager.IsDecided))
            Find()?.Click();
    }

    /// <summary>Of equal ones the lowest: there the way goes on, and what lies above is a gift that can wait.</summary>
    internal static Button? Find() => GameObject.FindAll<Button>().Where(static button => LookOf(button) >= 0 && button.IsWithinReach(JustAppeared) && !IsForHands(button))
        .OrderBy(LookOf).ThenByDescending(static button => button.Rect.Size.X).ThenBy(static button => button.Rect.WorldBounds.Center.Y).FirstOrDefault();

    /// <summary>Last comes a cover over everything, which any press lifts.</summary>
    static int LookOf(Button button) => button.Get<Image>() is not { } image ? -1
        : button.Get<GoOnMark>() != null ? Looks.Length
        : image.Sprite is { } sprite ? Array.IndexOf(Looks, sprite.Name)
        : button.Rect.WorldBounds.Size.X >= 2 * Camera.ViewHalfWidth ? Looks.Length : -1;

    static bool IsForHands(Button button) => button.GetInParent<IKeptFromKeys>()?.Keeps(button) == true
        || button.Get<Image>()!.Sprite?.Name != NextLevel && button.Get<GoOnMark>() == null && ShowsPriceOrLock(button.Transform);

    /// <summary>Energy is no price: it is there to be flown with.</summary>
    static bool ShowsPriceOrLock(Transform part)
    {
        bool hasAmount = false, hasEnergy = false, hasLock = false;
        Look(part);
        return hasLock || (hasAmount && !hasEnergy);

        void Look(Transform at)
        {
            hasAmount |= at.GameObject.Get<Text>() is { } text && Amount.IsMatch(text.Value);
            string? picture = at.GameObject.Get<Image>()?.Sprite?.Name;
            hasEnergy |= picture == "icons/energy";
            hasLock |= picture == "ui/lock";
            foreach (Transform child in at.Children)
            {
                if (child.GameObject.ActiveSelf)
                    Look(child);
            }
        }
    }
}
