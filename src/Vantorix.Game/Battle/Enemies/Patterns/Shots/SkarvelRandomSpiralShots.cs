/*
 * Scatters bullets at random around a centre that advances by a fixed step, so that the spiral
 * stays recognisable. One class advances it after every bullet. The other spreads its arms evenly
 * over the circle and advances them together once each has fired.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires a spiral with random angles, speeds and delays.</summary>
public class SkarvelRandomSpiralShot : SkarvelRoutineShot
{
    public float[] _RandomAccelTurn = [];
    public float _StartAngle = 180;
    public float _ShiftAngle = 5;
    public float _RandomRangeSize = 30;
    public float _RandomSpeedMin = 1;
    public float _RandomSpeedMax = 3;
    public float _RandomDelayMin = 0.01f;
    public float _RandomDelayMax = 0.1f;

    protected override (bool, string) RequiredNumbers =>
        (_BulletNum > 0 && _RandomSpeedMin > 0 && _RandomSpeedMax > 0, "BulletNum or RandomSpeedMin or RandomSpeedMax");

    protected override IEnumerator Pattern()
    {
        // Overwrites the start angle, so the set value is lost once the gun's rotation has been
        // used.
        if (useLocalAngle)
            _StartAngle = LocalAngle + 180;
        for (int i = 0; i < _BulletNum; i++)
        {
            // A negative minimum or a maximum of 0 turns the pauses off, and the whole spiral is
            // fired at once.
            if (i > 0 && _RandomDelayMin >= 0 && _RandomDelayMax > 0)
                yield return Pause(RandomIn(_RandomDelayMin, _RandomDelayMax));
            // Only a range of exactly two values changes the turn; with any other length it stays
            // as it is.
            RandomizeTurn(_RandomAccelTurn);
            float center = _StartAngle + _ShiftAngle * i;
            float speed = RandomIn(_RandomSpeedMin, _RandomSpeedMax);
            if (!Fire(speed, center + RandomIn(-_RandomRangeSize / 2, _RandomRangeSize / 2)))
                yield break;
        }
    }
}

/// <summary>Fires a random spiral with several arms.</summary>
public class SkarvelRandomSpiralMultiShot : SkarvelRoutineShot
{
    public int _SpiralWayNum = 4;
    public float _StartAngle = 180;
    public float _ShiftAngle = 5;
    public float _RandomRangeSize = 30;
    public float _RandomSpeedMin = 1;
    public float _RandomSpeedMax = 3;
    public float _RandomDelayMin = 0.01f;
    public float _RandomDelayMax = 0.1f;

    protected override (bool, string) RequiredNumbers =>
        (
            _BulletNum > 0 && _RandomSpeedMin > 0 && _RandomSpeedMax > 0 && _SpiralWayNum > 0,
            "BulletNum or RandomSpeedMin or RandomSpeedMax or SpiralWayNum"
        );

    protected override IEnumerator Pattern()
    {
        float armStep = 360f / _SpiralWayNum;
        // The arms of one round are fired without a pause between them.
        for (int i = 0, arm = 0; i < _BulletNum; i++, arm++)
        {
            if (arm >= _SpiralWayNum)
            {
                arm = 0;
                if (_RandomDelayMin >= 0 && _RandomDelayMax > 0)
                    yield return Pause(RandomIn(_RandomDelayMin, _RandomDelayMax));
            }
            // The integer division gives the round. With the defaults, bullet 5 is arm 1 of round
            // 1, so its centre is 180 + 90 + 5 = 275, and the bullet flies within 15 degrees of
            // that.
            float center = _StartAngle + armStep * arm + _ShiftAngle * (i / _SpiralWayNum);
            float speed = RandomIn(_RandomSpeedMin, _RandomSpeedMax);
            if (!Fire(speed, center + RandomIn(-_RandomRangeSize / 2, _RandomRangeSize / 2)))
                yield break;
        }
    }
}
