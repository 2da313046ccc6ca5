using System.Numerics;

namespace Vantorix.Game;

/// <summary>Fits a weapon object to the evolve level of its ship: bullets, scales, parts, line widths.</summary>
public class MGEvolveSetup : Component
{
    /// <summary>The flown ship, or this weapon index.</summary>
    public int fixedShipIndex = -1;
    public MGShotBulletsPair[] bulletPairs = [];
    public MGTransformScalesPair[] scalePairs = [];
    public MGLevelObjects[] levelOnlyObjs = [];
    public MGLineWidthPair[] lineWidthPairs = [];

    public int evolveLevel => fixedShipIndex < 0 ? Player.Instance.evolveLevel : ItemManager.evolveLevel[fixedShipIndex];

    protected override void OnEnable()
    {
        int level = evolveLevel;
        foreach (MGShotBulletsPair pair in bulletPairs)
        {
            if (pair.shot != null)
                pair.shot._BulletTemplate = pair.bulletTemplates[At(level, pair.bulletTemplates.Count)];
        }
        foreach (MGTransformScalesPair pair in scalePairs)
        {
            foreach (Transform target in pair.scaleTargets)
                target.LocalScale = pair.scales[At(level, pair.scales.Length)];
        }
        ShowLevelObjects(At(level, levelOnlyObjs.Length));
        foreach (MGLineWidthPair pair in lineWidthPairs)
        {
            foreach (LineRenderer line in pair.lines)
                line.Width = pair.widths[At(level, pair.widths.Length)];
        }
    }

    /// <summary>A list of three serves levels 0 to 2, and its last entry level 3.</summary>
    static int At(int level, int count) => level == 3 && count == 3 ? 2 : level;

    void ShowLevelObjects(int shown)
    {
        for (int i = 0; i < levelOnlyObjs.Length; i++)
        {
            if (i != shown)
                SetLvlOnlyObj(i, false);
        }
        if (shown < levelOnlyObjs.Length)
            SetLvlOnlyObj(shown, true);
    }

    public void SetLvlOnlyObj(int i, bool val)
    {
        foreach (GameObject thing in levelOnlyObjs[i].objects)
            thing.SetActive(val);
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
