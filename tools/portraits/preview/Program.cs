/*
 * Draws SVG pictures over coloured backgrounds and writes the result as one PNG. The first
 * argument picks the mode, and each mode sizes its own surface from the remaining arguments. The
 * background goes down before the picture, because both fill the same rectangle, and saving comes
 * last. Pictures are taken to be 480 by 640 units, which the drawing helper and the crop mode both
 * rely on.
 */
using SkiaSharp;
using Svg.Skia;

// look  out.png a.svg:faction ...                        at full size with the small size beside it
// rough out.png width height columns a.svg:faction ...   many in one size
// sheet out.png a.svg:faction ...                        contact sheet in both sizes
// crop  a.svg out.png x y width height scale [faction]
static SKColor Hex(string s) => SKColor.Parse("#" + s);

var fac = new Dictionary<string, SKColor>
{
    ["gu"] = new(98, 188, 125),
    ["lao"] = new(223, 85, 83),
    ["huang"] = new(249, 210, 65),
    ["shen"] = new(181, 121, 246),
    ["shou"] = new(191, 130, 82),
    ["meng"] = new(247, 133, 196),
    ["ai"] = new(66, 211, 216),
    ["ri"] = new(223, 231, 242),
    ["ren"] = new(104, 161, 240)
};

static SKColor Mix(SKColor a, SKColor b, float t) => new(
    (byte)(a.Red + (b.Red - a.Red) * t), (byte)(a.Green + (b.Green - a.Green) * t), (byte)(a.Blue + (b.Blue - a.Blue) * t));

static SKPicture Load(string path) => new SKSvg().Load(path) ?? throw new Exception("no picture: " + path);

// Clips while r is still in the caller's units, then moves and scales. A 96 by 128 rectangle gives
// 0.2 both ways; one of another ratio than 3:4 stretches the picture.
static void DrawIn(SKCanvas c, SKPicture pic, SKRect r)
{
    c.Save();
    c.ClipRect(r);
    c.Translate(r.Left, r.Top);
    c.Scale(r.Width / 480f, r.Height / 640f);
    c.DrawPicture(pic);
    c.Restore();
}

static void Backdrop(SKCanvas c, SKRect r, SKColor col)
{
    using var p = new SKPaint { IsAntialias = true };
    // Squaring darkens weak channels more than strong ones, so the hue deepens. Red 98 becomes 37
    // after the whole-number division, then 22.
    var deep = new SKColor((byte)(col.Red * col.Red / 255 * .62f), (byte)(col.Green * col.Green / 255 * .58f), (byte)(col.Blue * col.Blue / 255 * .66f));
    var dark = Mix(deep, new SKColor(18, 28, 38), 0.18f);
    var light = Mix(col, SKColors.White, 0.06f);
    using var sh = SKShader.CreateRadialGradient(new SKPoint(r.Left + r.Width * .42f, r.Top + r.Height * .30f), r.Height * .85f,
        new[] { light, dark }, new[] { 0f, 1f }, SKShaderTileMode.Clamp);
    p.Shader = sh;
    c.DrawRect(r, p);
}

static void Save(SKSurface s, string path)
{
    using var img = s.Snapshot();
    using var data = img.Encode(SKEncodedImageFormat.Png, 100);
    using var f = File.Create(path);
    data.SaveTo(f);
}

switch (args[0])
{
    case "crop":
    {
        float x = float.Parse(args[3]), y = float.Parse(args[4]), w = float.Parse(args[5]), h = float.Parse(args[6]), k = float.Parse(args[7]);
        using var s = SKSurface.Create(new SKImageInfo((int)(w * k), (int)(h * k), SKColorType.Rgba8888, SKAlphaType.Premul));
        // Points are shifted first and scaled second, so x and y count in picture units: with x
        // 100 and scale 2, picture position 110 lands on pixel 20.
        s.Canvas.Scale(k); s.Canvas.Translate(-x, -y);
        var r = new SKRect(0, 0, 480, 640);
        // The last argument may be a key of the table or a hex colour without its number sign.
        // Without it nothing is painted behind the picture.
        if (args.Length > 8) { if (fac.TryGetValue(args[8], out var fc)) Backdrop(s.Canvas, r, fc); else s.Canvas.Clear(Hex(args[8])); }
        DrawIn(s.Canvas, Load(args[1]), r);
        Save(s, args[2]);
        break;
    }
    case "look":
    {
        var items = args.Skip(2).ToArray();
        using var s = SKSurface.Create(new SKImageInfo(items.Length * 584, 640, SKColorType.Rgba8888, SKAlphaType.Premul));
        s.Canvas.Clear(new SKColor(24, 30, 40));
        for (int i = 0; i < items.Length; i++)
        {
            var p = items[i].Split(':');
            var pic = Load(p[0]);
            // A cell of 584 is 480 for the large picture, a gap of 4 and 96 for the small one.
            foreach (var r in new[] { SKRect.Create(i * 584, 0, 480, 640), SKRect.Create(i * 584 + 484, 0, 96, 128) })
            {
                Backdrop(s.Canvas, r, fac[p[1]]);
                DrawIn(s.Canvas, pic, r);
            }
        }
        Save(s, args[1]);
        break;
    }
    case "rough":
    {
        int cw = int.Parse(args[2]), ch = int.Parse(args[3]), cols = int.Parse(args[4]);
        var items = args.Skip(5).ToArray();
        // Rounds up, so that a part-filled last row gets its space: 5 items in 4 columns make 2
        // rows.
        int rows = (items.Length + cols - 1) / cols;
        using var s = SKSurface.Create(new SKImageInfo(cols * cw, rows * ch, SKColorType.Rgba8888, SKAlphaType.Premul));
        s.Canvas.Clear(new SKColor(24, 30, 40));
        for (int i = 0; i < items.Length; i++)
        {
            var p = items[i].Split(':');
            var r = SKRect.Create(i % cols * cw, i / cols * ch, cw, ch);
            Backdrop(s.Canvas, r, fac[p[1]]);
            DrawIn(s.Canvas, Load(p[0]), r);
        }
        Save(s, args[1]);
        break;
    }
    case "sheet":
    {
        var items = args.Skip(2).ToArray();
        int pad = 16, W = 240, H = 320, w2 = 96, h2 = 128, cols = 4;
        int width = pad + cols * (W + pad);
        int bigRows = (items.Length + cols - 1) / cols;
        int height = pad + bigRows * (H + pad) + (h2 + pad);
        using var s = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var c = s.Canvas;
        c.Clear(new SKColor(20, 26, 36));
        void Card(SKRect r, string file, SKColor col, float rad, float line)
        {
            var pic = Load(file);
            c.Save();
            using var rr = new SKRoundRect(r, rad);
            c.ClipRoundRect(rr, SKClipOperation.Intersect, true);
            Backdrop(c, r, col);
            DrawIn(c, pic, r);
            c.Restore();
            // The border is stroked after the restore, as the rounded clip would cut off its outer
            // half.
            using var p = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = line, Color = col };
            c.DrawRoundRect(rr, p);
        }
        for (int i = 0; i < items.Length; i++)
        {
            var p = items[i].Split(':');
            Card(SKRect.Create(pad + i % cols * (W + pad), pad + i / cols * (H + pad), W, H), p[0], fac[p[1]], 10, 3);
            // Spreads the small cards from margin to margin: 5 items give a step of 228, and the
            // last one ends at 1024 of 1040.
            float step = (width - 2f * pad - w2) / (items.Length - 1);
            Card(SKRect.Create(MathF.Round(pad + i * step), pad + bigRows * (H + pad), w2, h2), p[0], fac[p[1]], 5, 2);
        }
        Save(s, args[1]);
        break;
    }
}
