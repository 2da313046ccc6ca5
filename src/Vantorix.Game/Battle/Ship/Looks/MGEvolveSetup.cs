/*
 * Each time the component is enabled, it reads the evolve level once and applies the matching
 * entry of four independent lists. IndexFor turns the level into an index, so a list holds either
 * one entry per level or three, the last of which also serves level 3. Changing the level while
 * the component stays enabled has no effect until the next OnEnable.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Adapts a weapon to the evolve level of its ship: bullets, scales, parts and line widths.</summary>
public class MGEvolveSetup : Component
{
    /// <summary>Index of the ship whose evolve level applies; -1 for the current ship.</summary>
    public int fixedShipIndex = -1;
    public MGShotBulletsPair[] bulletPairs = [];
    public MGTransformScalesPair[] scalePairs = [];
    public MGLevelObjects[] levelOnlyObjs = [];
    public MGLineWidthPair[] lineWidthPairs = [];

    /// <summary>
    /// A negative index follows the current player's ship; otherwise the level stored for that ship
    /// is used.
    /// </summary>
    public int evolveLevel =>
        fixedShipIndex < 0 ? Player.Instance.evolveLevel : ItemManager.evolveLevel[fixedShipIndex];

    protected override void OnEnable()
    {
        int level = evolveLevel;
        foreach (MGShotBulletsPair pair in bulletPairs)
        {
            if (pair.shot != null)
                pair.shot._BulletTemplate = pair.bulletTemplates[IndexFor(level, pair.bulletTemplates.Count)];
        }
        foreach (MGTransformScalesPair pair in scalePairs)
        {
            foreach (Transform target in pair.scaleTargets)
                target.LocalScale = pair.scales[IndexFor(level, pair.scales.Length)];
        }
        ShowLevelObjects(IndexFor(level, levelOnlyObjs.Length));
        foreach (MGLineWidthPair pair in lineWidthPairs)
        {
            foreach (LineRenderer line in pair.lines)
                line.Width = pair.widths[IndexFor(level, pair.widths.Length)];
        }
    }

    /// <summary>Lists with only three entries use the last one for level 3, too.</summary>
    static int IndexFor(int level, int count) => level == 3 && count == 3 ? 2 : level;

    /// <summary>
    /// Unlike the other lists, this one may be empty or too short: all its levels are then hidden
    /// and none is shown.
    /// </summary>
    void ShowLevelObjects(int shown)
    {
        for (int i = 0; i < levelOnlyObjs.Length; i++)
        {
            if (i != shown)
                SetLvlOnlyObj(i, false);
        }
        // Shown last, because an object can be listed for several levels. If it belongs to levels
        // 1 and 2 and level 1 is shown, the loop hides it at 2 and this call brings it back.
        if (shown < levelOnlyObjs.Length)
            SetLvlOnlyObj(shown, true);
    }

    public void SetLvlOnlyObj(int i, bool isShown)
    {
        foreach (GameObject part in levelOnlyObjs[i].objects)
            part.SetActive(isShown);
    }
}

public class MGTransformScalesPair
{
    public Transform[] scaleTargets = [];
    public Vector2[] scales = [];
}

public class MGLevelObjects
{
    public GameObject[] objects = [];
}

public class MGLineWidthPair
{
    public LineRenderer[] lines = [];
    public float[] widths = [];
}
