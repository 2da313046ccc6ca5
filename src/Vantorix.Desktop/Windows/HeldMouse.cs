using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>The window's pointer, in the window's own points.</summary>
public interface IPointer
{
    Vector2 At { get; set; }

    /// <summary>How far a caught one has moved since the last picture.</summary>
    Vector2 Way { get; }

    /// <summary>Near the window's edge or beyond it, where ways get lost.</summary>
    bool IsLeaving { get; }

    /// <summary>The corner of the window that is farthest from here, a little inside.</summary>
    Vector2 FarCorner { get; }

    void Catch();
    void LetGo();
}

/// <summary>
/// The mouse while it steers. Most tell ways, and are caught, so that they have no end. Remote screens, virtual machines and
/// tablets tell places, and caught they tell nothing or nonsense: these are followed where they go. Which it is shows when the
/// pointer is put elsewhere: a way goes on from there, a place comes back.
/// </summary>
public sealed class HeldMouse(IPointer pointer)
{
    /// <summary>In pictures. What was on its way when the pointer was moved still tells the old place.</summary>
    const int Sure = 3;

    /// <summary>In pictures. Who rests may go on with another hand, and a caught mouse would not hear of it.</summary>
    const int Rest = 60;

    /// <summary>In the window's points: a mouse that goes on from where it was put gets no farther in a picture.</summary>
    const float Near = 60;

    /// <summary>Where it was seen, and where it was put to learn what it is.</summary>
    Vector2? last, put;
    int still, comesBack;
    bool wasLeaving;

    public bool IsHeld { get; private set; }
    public bool IsCaught { get; private set; }

    /// <summary>Where it stands, once it is known to tell places.</summary>
    public Vector2? Place => IsHeld && !IsCaught && comesBack >= Sure ? last : null;

    public void Take()
    {
        IsHeld = true;
        Follow(pointer.At, null);
    }

    public void Free()
    {
        if (IsCaught)
            pointer.LetGo();
        IsHeld = IsCaught = false;
    }

    /// <summary>Once a picture: how far it has moved.</summary>
    public Vector2 Look()
    {
        if (!IsHeld)
            return default;
        Vector2 way = IsCaught ? pointer.Way : Step(pointer.At);
        still = way == default ? still + 1 : 0;
        if (IsCaught && still > Rest)
        {
            pointer.LetGo();
            Follow(null, pointer.At);
        }
        return way;
    }

    void Follow(Vector2? from, Vector2? isPutTo) => (IsCaught, last, put, still, comesBack, wasLeaving) = (false, from, isPutTo, 0, 0, false);

    Vector2 Step(Vector2 at)
    {
        if (put is { } from)
        {
            float gone = Vector2.Distance(at, from);
            // Some systems round the place that they are given.
            if (gone < 1)
                return default;
            if (gone < (last is { } old ? Vector2.Distance(at, old) : Near))
            {
                pointer.Catch();
                IsCaught = true;
                return at - from;
            }
        }
        Vector2 way = last is { } before ? at - before : default;
        if (last == null || (put != null && way != default && ++comesBack >= Sure))
            put = null;
        last = at;
        bool isLeaving = pointer.IsLeaving;
        if (put == null && (comesBack < Sure ? way != default : isLeaving && !wasLeaving))
            pointer.At = (put = pointer.FarCorner).Value;
        wasLeaving = isLeaving;
        return way;
    }
}
