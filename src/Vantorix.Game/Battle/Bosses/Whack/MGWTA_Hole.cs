/*
 * Runs one hole of the minigame and the item it shows. MGWhackThemAll calls Open, which draws a
 * random item, grows it into view and starts a countdown that Update runs down. The hole closes
 * when the time is up or when ApplyBonus reports the item as taken, and it leaves openedHoles only
 * once its shrinking tween completes. Hole and item both reach the game through its static
 * instance and cope with it being null.
 */
namespace Vantorix.Game;

/// <summary>A hole on the field. While it is open, it shows an item that can be collected.</summary>
public class MGWTA_Hole : Component
{
    const float HiddenScale = 0.001f;

    public MGWTA_HoleItem holeItem = null!;
    public Transform psOpen = null!;
    public Transform psClose = null!;
    public float fullSize = 0.35f;
    public float animDur = 0.3f;
    public bool isOpen;
    /// <summary>
    /// Seconds until the hole closes by itself. Zero or less means that no countdown runs, and
    /// Update returns at once.
    /// </summary>
    public float timeTillClose = -1;

    static MGWhackThemAll? Game => MGWhackThemAll.instance;

    public void GlideTo(Vector2 position, float seconds)
    {
        Tweens.KillAll(GameObject);
        Transform.TweenPosition(position, seconds).Ease(Ease.InOutCubic);
        Close();
    }

    public void Open()
    {
        isOpen = true;
        holeItem.SetRandomHoleItem();
        holeItem.GameObject.SetActive(true);
        ScaleTo(holeItem.Transform, 1, 1.5f * animDur, Ease.OutElastic);
        ScaleTo(psOpen, fullSize, 1.5f * animDur, Ease.OutElastic);
        ScaleTo(psClose, HiddenScale, animDur, Ease.InOutQuad);
        // The factor shortens the stay as the game speeds up: 2.5 seconds drawn at a durMult of
        // 0.4 leave 1 second.
        timeTillClose = (Game?.holeKeepOpenDur.GetRandomWithin() ?? 2) * (Game?.durMult ?? 1);
    }

    public void Close()
    {
        isOpen = false;
        timeTillClose = -1;
        ScaleTo(holeItem.Transform, HiddenScale, animDur, Ease.InOutQuad)
            .OnComplete(() => holeItem.GameObject.SetActive(false));
        // The hole counts as opened until it has shrunk, so Phase1_OpenHoles can't pick it during
        // the tween, and the move to another layout waits for it.
        ScaleTo(psOpen, HiddenScale, animDur, Ease.InOutQuad).OnComplete(() => Game?.openedHoles.Remove(this));
        ScaleTo(psClose, fullSize, animDur, Ease.InOutQuad);
    }

    static Tween ScaleTo(Transform part, float size, float seconds, Ease ease)
    {
        Tweens.KillAll(part.GameObject);
        return part.TweenScale(size, seconds).Ease(ease);
    }

    public void OnItemTaken() => Close();

    protected override void Update()
    {
        if (timeTillClose <= 0)
            return;
        timeTillClose -= Time.Delta;
        if (timeTillClose > 0)
            return;
        // Letting an item with a positive score expire ends the combo; other items can be left
        // alone without loss.
        if (!holeItem.isTaken && holeItem.holeItemData.score > 0)
            Game?.CancelCombo(Transform.Position);
        Close();
    }

    protected override void OnDisable() => timeTillClose = -1;
}

public enum MGWTA_ItemType
{
    gold = 0,
    enemy = 1,
    bomb = 2,
    trap = 3,
    shield = 4,
    super = 5,
    evolve = 6,
}

/// <summary>A kind of item that holes can contain.</summary>
public sealed class MGWTA_HoleItemData
{
    public MGWTA_ItemType type;
    public Sprite? sprite;

    /// <summary>Points for collecting it. A negative score also ends the combo.</summary>
    public int score;
    public float chance = 1;
}

/// <summary>The item in an open hole. The ship collects it like any pickup.</summary>
public class MGWTA_HoleItem : BonusController
{
    public const int HOLEITEM_BASETYPE = 1000;

    public bool isTaken;
    public MGWTA_Hole hole = null!;
    public MGWTA_HoleItemData holeItemData = new();

    protected override void Wake()
    {
        base.Wake();
        speed = 0;
        usePool = false;
        useTakeBonusFx = false;
    }

    public void SetRandomHoleItem()
    {
        // Wake builds itemChance from itemData, so the rolled index fits only while both keep the
        // same order and length.
        if (MGWhackThemAll.instance is { itemData.Count: > 0 } game)
            SetHoleItem(game.itemData[MGUtils.RollChance(game.itemChance)]);
    }

    public void SetHoleItem(MGWTA_HoleItemData data)
    {
        isTaken = false;
        holeItemData = data;
        picture.Sprite = data.sprite;
        type = HOLEITEM_BASETYPE + (int)data.type;
        Transform.LocalPosition = Vector2.Zero;
    }

    public override void ApplyBonus()
    {
        if (isTaken || MGWhackThemAll.instance is not { isGameStarted: true } game)
            return;
        // Set first because the item stays active while the hole shrinks, and a second touch must
        // not score again.
        isTaken = true;
        Vector2 position = Transform.Position;
        if (holeItemData.type == MGWTA_ItemType.bomb)
            game.SpawnBomb(position);
        else if (holeItemData.type == MGWTA_ItemType.enemy)
            game.SpawnEnemy(position);
        game.AddScore(holeItemData.score, position);
        hole.OnItemTaken();
    }
}
