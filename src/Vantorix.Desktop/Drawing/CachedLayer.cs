using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>An off-screen texture of the size of the view, drawn once and shown for many frames.</summary>
sealed unsafe class CachedLayer
{
    /// <summary>Quads with this page number show the layer's texture instead of a page of the atlas.</summary>
    public const int PageNumber = -1;

    /// <summary>A quad that shows the texture over the whole view, unchanged.</summary>
    public static readonly Quad FullViewQuad = new()
    {
        AxisX = new(Camera.ViewHalfWidth, 0),
        AxisY = new(0, Camera.ViewHalfHeight),
        TextureArea = new(0, 0, 1, 1),
        Clip = Quad.Unclipped,
        Tint = uint.MaxValue,
    };

    uint framebuffer;
    int width;
    int height;

    public uint Texture { get; private set; }

    /// <summary>Whether the texture still has the size of the view, which changes with the window.</summary>
    public bool Fits
    {
        get
        {
            ViewArea view = GameWindow.View;
            return width == view.Width && height == view.Height;
        }
    }

    /// <summary>Replaces the texture by what the <paramref name="content"/> draws.</summary>
    public void Draw(Action content)
    {
        ViewArea view = GameWindow.View;
        if (!Fits)
            CreateTexture(view.Width, view.Height);
        Rlgl.EnableFramebuffer(framebuffer);
        Rlgl.Viewport(0, 0, width, height);
        Raylib_cs.Color background = GameWindow.BackgroundColor;
        Rlgl.ClearColor(background.R, background.G, background.B, background.A);
        Rlgl.ClearScreenBuffers();
        content();
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(view.X, view.Y, view.Width, view.Height);
    }

    void CreateTexture(int newWidth, int newHeight)
    {
        if (framebuffer != 0)
        {
            Rlgl.UnloadFramebuffer(framebuffer);
            Rlgl.UnloadTexture(Texture);
        }
        width = newWidth;
        height = newHeight;
        Texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        framebuffer = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(
            framebuffer,
            Texture,
            FramebufferAttachType.ColorChannel0,
            FramebufferAttachTextureType.Texture2D,
            0
        );
    }
}
