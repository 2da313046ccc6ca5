using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires a burst in random directions and at random speeds.</summary>
public class SkarvelRandomShot : SkarvelRoutineShot
{
    public float[] _RandomAccelTurn = [];
    public float _RandomCenterAngle = 180;
    public float _RandomRangeSize = 360;
    public float _RandomSpeedMin = 1;
    public float _RandomSpeedMax = 3;
    public float _RandomDelayMin = 0.01f;
    public float _RandomDelayMax = 0.1f;

    /// <summary>Whether each quarter of the range gets the same number of bullets.</summary>
    public bool _EvenlyDistribute = true;

    /// <summary>Numbers of the bullets that are still to be fired, which are drawn in random order.</summary>
    readonly List<int> unfiredBullets = [];

    protected override (bool, string) RequiredNumbers =>
        (_BulletNum > 0 && _RandomSpeedMin > 0 && _RandomSpeedMax > 0, "BulletNum or RandomSpeedMin or RandomSpeedMax");

    protected override void Aim(float angle) => _RandomCenterAngle = angle;

    protected override IEnumerator Pattern()
    {
        if (useLocalAngle)
            _RandomCenterAngle = LocalAngle + 180;
        int total = _BulletNum;
        unfiredBullets.Clear();
        unfiredBullets.AddRange(Enumerable.Range(0, total));
        while (unfiredBullets.Count > 0)
        {
            int index = Rng.Range(0, unfiredBullets.Count);
            RandomizeTurn(_RandomAccelTurn);
            if (!Fire(RandomIn(_RandomSpeedMin, _RandomSpeedMax), RandomAngle(unfiredBullets[index], total)))
                yield break;
            unfiredBullets.RemoveAt(index);
            if (unfiredBullets.Count > 0 && _RandomDelayMin >= 0 && _RandomDelayMax > 0)
                yield return Pause(RandomIn(_RandomDelayMin, _RandomDelayMax));
        }
    }

    /// <summary>Draws the angle of a bullet. Fewer than four bullets cannot be shared out among the quarters.</summary>
    float RandomAngle(int number, int total)
    {
        float rangeStart = _RandomCenterAngle - _RandomRangeSize / 2;
        if (!_EvenlyDistribute || total < 4)
            return RandomIn(rangeStart, rangeStart + _RandomRangeSize);
        float quarterSize = MathF.Abs(_RandomRangeSize) / 4;
        int bulletsPerQuarter = total / 4;
        float quarterStart = rangeStart + quarterSize * (number / bulletsPerQuarter);
        return RandomIn(quarterStart, quarterStart + quarterSize);
    }
}

/// <inheritdoc cref="SkarvelNwayLockOnShot"/>
public class SkarvelRandomLockOnShot : SkarvelRandomShot
{
    protected override bool LocksOn => true;
}
