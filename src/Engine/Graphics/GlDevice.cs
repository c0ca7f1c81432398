/*
 * Turns the renderer's requests into OpenGL calls, translating the engine's small enums and
 * passing spans as pointers. The constructor loads the functions, reads the limits and sets the
 * state that stays fixed. Many methods act on whatever is bound at that moment, so the caller
 * binds the texture, vertex array or framebuffer first. Objects are bare numbers that the caller
 * owns and deletes. Shaders that fail to compile or link throw; an incomplete framebuffer has to
 * be asked for through IsFramebufferComplete.
 */
using Silk.NET.OpenGL;

namespace Drovnik.Engine;

/// <summary>
/// Formats maps these to OpenGL. Srgb8 has the same bytes as Rgba8 but is turned into linear values
/// when sampled; Half4 is four 16-bit floats, DepthShadow 16-bit depth.
/// </summary>
internal enum PixelLayout : byte { Rgba8, Srgb8, Half4, Depth24, DepthShadow }
/// <summary>
/// UInt reaches the shader as an integer, the others as floats.
/// </summary>
internal enum AttributeType : byte { Float, PackedNormal, Bytes, UInt }
/// <summary>
/// Only a hint to the driver about how often data changes; a Static buffer can be filled again too.
/// </summary>
internal enum BufferUse : byte { Static, Dynamic }

/// <summary>
/// The one place that knows OpenGL: a thin layer of what the renderer needs, without rules of its own.
/// All calls belong to the thread that made the context.
/// </summary>
internal sealed unsafe class GlDevice
{
    private readonly GL _gl;
    /// <summary>
    /// Stays 0 where anisotropic filtering is missing or unwanted, and TextureRules then leaves the
    /// setting alone.
    /// </summary>
    private readonly float _maxAnisotropy;

    /// <summary>
    /// The context must already be current on this thread, because the constructor queries it at
    /// once.
    /// </summary>
    public GlDevice(Func<string, nint> findFunction)
    {
        _gl = GL.GetApi(findFunction);
        Name = _gl.GetStringS(StringName.Renderer) ?? "";
        Version = _gl.GetStringS(StringName.Version) ?? "";
        Major = _gl.GetInteger(GetPName.MajorVersion);
        Minor = _gl.GetInteger(GetPName.MinorVersion);
        MaxSamples = _gl.GetInteger((GetPName)0x8D57);
        // Mesa's software renderer samples a surface that ends at the horizon for minutes.
        bool isLlvmPipe = Name.Contains("llvmpipe", StringComparison.OrdinalIgnoreCase);
        // Version 4.6 becomes 46. From there on the feature is part of OpenGL itself, so the
        // extension need not be listed.
        if (!isLlvmPipe && (HasExtension("GL_EXT_texture_filter_anisotropic") || Major * 10 + Minor >= 46))
            _maxAnisotropy = _gl.GetFloat((GLEnum)0x84FF);
        _gl.Enable(EnableCap.TextureCubeMapSeamless);
        // Rows are tightly packed. With the default alignment of 4, a row of three 16-bit depths
        // would be taken as 8 bytes instead of 6, and later rows would shift.
        _gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        _gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
    }

    public string Name { get; }
    public string Version { get; }
    public int Major { get; }
    public int Minor { get; }
    public int MaxSamples { get; }

    /// <summary>
    /// Asks for the names one by one, since a core context has no single string of them. Names must
    /// match exactly.
    /// </summary>
    private bool HasExtension(string name)
    {
        int count = _gl.GetInteger(GetPName.NumExtensions);
        for (uint i = 0; i < count; i++)
            if (_gl.GetStringS(StringName.Extensions, i) == name)
                return true;
        return false;
    }

    // ---- buffers

    public uint CreateBuffer() => _gl.GenBuffer();
    public void DeleteBuffer(uint buffer) => _gl.DeleteBuffer(buffer);

    /// <summary>
    /// Leaves the buffer bound, so Attribute can follow directly.
    /// </summary>
    public void FillVertices<T>(uint buffer, ReadOnlySpan<T> data, BufferUse use) where T : unmanaged =>
        Fill(BufferTargetARB.ArrayBuffer, buffer, data, use);

    /// <summary>Into the vertex array that is bound now.</summary>
    public void FillIndices<T>(uint buffer, ReadOnlySpan<T> data, BufferUse use) where T : unmanaged =>
        Fill(BufferTargetARB.ElementArrayBuffer, buffer, data, use);

    public void FillUniforms<T>(uint buffer, ReadOnlySpan<T> data) where T : unmanaged =>
        Fill(BufferTargetARB.UniformBuffer, buffer, data, BufferUse.Dynamic);

    /// <summary>
    /// Replaces the whole storage with exactly the size of the data: 100 Vector4 make 1600 bytes.
    /// Draws already issued still see the old contents. An empty span gives a null pointer and a
    /// size of zero.
    /// </summary>
    private void Fill<T>(BufferTargetARB target, uint buffer, ReadOnlySpan<T> data, BufferUse use) where T : unmanaged
    {
        BufferUsageARB usage = use == BufferUse.Static ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw;
        _gl.BindBuffer(target, buffer);
        fixed (T* first = data)
            _gl.BufferData(target, (nuint)(data.Length * sizeof(T)), first, usage);
    }

    /// <summary>
    /// Overwrites part of storage that FillVertices made earlier; the range must fit, or OpenGL
    /// reports an error and writes nothing. The start counts bytes, not elements: element 10 of a
    /// 32-byte type starts at 320.
    /// </summary>
    public void RefillVertices<T>(uint buffer, int firstByte, ReadOnlySpan<T> data) where T : unmanaged
    {
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        fixed (T* first = data)
            _gl.BufferSubData(BufferTargetARB.ArrayBuffer, firstByte, (nuint)(data.Length * sizeof(T)), first);
    }

    /// <summary>
    /// The slot must be the one BindBlock gave to the block in the program; the two meet only
    /// through this number.
    /// </summary>
    public void BindUniforms(uint slot, uint buffer) => _gl.BindBufferBase(BufferTargetARB.UniformBuffer, slot, buffer);

    // ---- vertex arrays

    public uint CreateVertexArray() => _gl.GenVertexArray();
    public void DeleteVertexArray(uint array) => _gl.DeleteVertexArray(array);
    public void BindVertexArray(uint array) => _gl.BindVertexArray(array);
    /// <summary>
    /// This binding is not part of the vertex array. PointAttribute records the buffer that is
    /// bound when it is called.
    /// </summary>
    public void BindVertexBuffer(uint buffer) => _gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
    /// <summary>
    /// Unlike the vertex buffer, the index buffer is remembered by the vertex array bound now, so
    /// binding it under the wrong array changes that array.
    /// </summary>
    public void BindIndexBuffer(uint buffer) => _gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, buffer);

    /// <summary>Where the bound vertex array finds a value of the shader: in the vertex buffer bound now.</summary>
    public void Attribute(uint location, int count, AttributeType type, int stride, int offset, bool perInstance = false)
    {
        EnableAttribute(location, perInstance);
        PointAttribute(location, count, type, stride, offset);
    }

    /// <summary>
    /// A divisor of 1 moves on once per instance, 0 once per vertex. Both settings stay in the
    /// vertex array.
    /// </summary>
    public void EnableAttribute(uint location, bool perInstance)
    {
        _gl.EnableVertexAttribArray(location);
        _gl.VertexAttribDivisor(location, perInstance ? 1u : 0u);
    }

    /// <summary>
    /// Can be called again alone to point an enabled attribute at another buffer or offset, since
    /// enabling and divisor are kept apart. Stride and offset are in bytes.
    /// </summary>
    public void PointAttribute(uint location, int count, AttributeType type, int stride, int offset)
    {
        switch (type)
        {
            case AttributeType.Float: AsFloats(count, VertexAttribPointerType.Float, normalized: false); break;
            // Four signed numbers of 10, 10, 10 and 2 bits share one 32-bit value, so the count
            // asked for is ignored. Normalizing turns 511 into 1.
            case AttributeType.PackedNormal: AsFloats(4, VertexAttribPointerType.Int2101010Rev, normalized: true); break;
            // Normalized, so a byte of 255 arrives as 1.
            case AttributeType.Bytes: AsFloats(count, VertexAttribPointerType.UnsignedByte, normalized: true); break;
            // Needs the integer variant of the call: the other one would convert the values to
            // floats, which an integer input of the shader can't read.
            case AttributeType.UInt: _gl.VertexAttribIPointer(location, count, VertexAttribIType.UnsignedInt, (uint)stride, (nint)offset); break;
        }

        void AsFloats(int numbers, VertexAttribPointerType stored, bool normalized) =>
            _gl.VertexAttribPointer(location, numbers, stored, normalized, (uint)stride, (nint)offset);
    }

    // ---- drawing

    public void DrawIndexed(int firstIndex, int count, bool wideIndices) =>
        _gl.DrawElements(PrimitiveType.Triangles, (uint)count, IndexType(wideIndices), (void*)(firstIndex * (wideIndices ? 4 : 2)));

    /// <summary>
    /// Starts at the first index of the bound vertex array's index buffer, which is what the null
    /// offset means. Attributes with a divisor of 1 supply what differs between instances.
    /// </summary>
    public void DrawInstanced(int indexCount, bool wideIndices, int instances) =>
        _gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)indexCount, IndexType(wideIndices), null, (uint)instances);

    /// <summary>Without any buffer: the vertex shader makes its corners from their numbers.</summary>
    public void DrawFullScreen() => _gl.DrawArrays(PrimitiveType.Triangles, 0, 3);

    /// <summary>
    /// Has to agree with the byte sizes in DrawIndexed: index 12 lies at byte 48 when wide and at
    /// byte 24 when not.
    /// </summary>
    private static DrawElementsType IndexType(bool wide) => wide ? DrawElementsType.UnsignedInt : DrawElementsType.UnsignedShort;

    // ---- textures

    public uint CreateTexture() => _gl.GenTexture();
    public void DeleteTexture(uint texture) => _gl.DeleteTexture(texture);

    /// <summary>
    /// Leaves the unit active, and the storage, mipmap and rule calls work on it. The first bind
    /// fixes a texture's shape for good, so later binds must name the same one.
    /// </summary>
    public void BindTexture(int unit, uint texture, TextureShape shape = TextureShape.Flat)
    {
        _gl.ActiveTexture(TextureUnit.Texture0 + unit);
        _gl.BindTexture(Target(shape), texture);
    }

    /// <summary>Into the flat texture bound now.</summary>
    public void TextureStorage<T>(PixelLayout layout, int width, int height, ReadOnlySpan<T> pixels) where T : unmanaged
    {
        (InternalFormat inner, PixelFormat format, PixelType type) = Formats(layout);
        // An empty span becomes a null pointer: memory is reserved with undefined contents.
        // Framebuffer makes its colour texture this way.
        fixed (T* first = pixels)
            _gl.TexImage2D(TextureTarget.Texture2D, 0, inner, (uint)width, (uint)height, 0, format, type, first);
    }

    /// <summary>Some rows of the flat texture bound now.</summary>
    public void TextureRows(int width, int firstRow, int rows, ReadOnlySpan<Color32> pixels)
    {
        // Replaces full rows, starting at the left edge. The span must hold width * rows pixels,
        // because OpenGL reads that many from the pointer.
        fixed (Color32* first = pixels)
            _gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, firstRow, (uint)width, (uint)rows, PixelFormat.Rgba, PixelType.UnsignedByte, first);
    }

    /// <summary>Layers or a volume, into the texture of that shape bound now.</summary>
    public void TextureStorage<T>(TextureShape shape, PixelLayout layout, int width, int height, int depth, ReadOnlySpan<T> pixels) where T : unmanaged
    {
        (InternalFormat inner, PixelFormat format, PixelType type) = Formats(layout);
        // The depth counts layers for one shape and slices for the other; the call is the same. A
        // span that isn't empty must cover all of them.
        fixed (T* first = pixels)
            _gl.TexImage3D(Target(shape), 0, inner, (uint)width, (uint)height, (uint)depth, 0, format, type, first);
    }

    /// <summary>
    /// Computes the smaller levels from level 0 of the flat texture bound now, so it belongs after
    /// the upload and has to be repeated when the pixels change.
    /// </summary>
    public void MakeMipmaps() => _gl.GenerateMipmap(TextureTarget.Texture2D);

    /// <summary>
    /// The rules are stored in the texture itself, so they last until set again and don't depend on
    /// the unit.
    /// </summary>
    public void TextureRules(TextureShape shape, bool smooth, bool mipmaps, bool trilinear, bool repeatX, bool repeatY, int anisotropy)
    {
        TextureTarget target = Target(shape);
        // Without mipmaps, trilinear has no effect: a filter that needs missing levels would make
        // the texture incomplete. With them, trilinear outranks smooth, so trilinear without
        // smooth still blends when shrinking but shows hard pixels when enlarged.
        TextureMinFilter min = !mipmaps ? smooth ? TextureMinFilter.Linear : TextureMinFilter.Nearest
            : trilinear ? TextureMinFilter.LinearMipmapLinear
            : smooth ? TextureMinFilter.LinearMipmapNearest : TextureMinFilter.NearestMipmapNearest;
        _gl.TexParameter(target, TextureParameterName.TextureMinFilter, (int)min);
        _gl.TexParameter(target, TextureParameterName.TextureMagFilter, (int)(smooth ? TextureMagFilter.Linear : TextureMagFilter.Nearest));
        _gl.TexParameter(target, TextureParameterName.TextureWrapS, (int)(repeatX ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge));
        _gl.TexParameter(target, TextureParameterName.TextureWrapT, (int)(repeatY ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge));
        // The test also protects Math.Clamp, which throws when the upper bound lies below 1. A
        // request for 16 on a card that allows 8 gives 8.
        if (_maxAnisotropy > 1f)
            _gl.TexParameter(target, (TextureParameterName)0x84FE, Math.Clamp(anisotropy, 1f, _maxAnisotropy));
    }

    /// <summary>Makes lookups of the depth texture bound now answer "lit" or "in shadow".</summary>
    public void CompareDepth(TextureShape shape)
    {
        // A lookup then passes a reference depth and gets 1 where it is less than or equal to the
        // stored depth, else 0. With smooth filtering, neighbouring answers are blended.
        _gl.TexParameter(Target(shape), TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
        _gl.TexParameter(Target(shape), TextureParameterName.TextureCompareFunc, (int)DepthFunction.Lequal);
    }

    /// <summary>
    /// The shape must be the one the texture was bound with, or the call reaches another texture.
    /// Flat takes the default arm.
    /// </summary>
    private static TextureTarget Target(TextureShape shape) => shape switch
    {
        TextureShape.Layers => TextureTarget.Texture2DArray,
        TextureShape.Volume => TextureTarget.Texture3D,
        _ => TextureTarget.Texture2D,
    };

    /// <summary>
    /// The first item is how the card stores a pixel, the other two how the caller's memory is
    /// read. Half4 is uploaded from 32-bit floats, 16 bytes a pixel, though it is stored in 8.
    /// </summary>
    private static (InternalFormat, PixelFormat, PixelType) Formats(PixelLayout layout) => layout switch
    {
        PixelLayout.Srgb8 => (InternalFormat.Srgb8Alpha8, PixelFormat.Rgba, PixelType.UnsignedByte),
        PixelLayout.Half4 => (InternalFormat.Rgba16f, PixelFormat.Rgba, PixelType.Float),
        PixelLayout.Depth24 => (InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt),
        PixelLayout.DepthShadow => (InternalFormat.DepthComponent16, PixelFormat.DepthComponent, PixelType.UnsignedShort),
        _ => (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
    };

    // ---- frame buffers

    public uint CreateFramebuffer() => _gl.GenFramebuffer();
    public void DeleteFramebuffer(uint framebuffer) => _gl.DeleteFramebuffer(framebuffer);
    /// <summary>
    /// Sets the target for drawing and reading together, which also undoes the split that Resolve
    /// leaves behind. Zero is the window.
    /// </summary>
    public void BindFramebuffer(uint framebuffer) => _gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
    public uint CreateRenderbuffer() => _gl.GenRenderbuffer();
    public void DeleteRenderbuffer(uint renderbuffer) => _gl.DeleteRenderbuffer(renderbuffer);

    public void RenderbufferStorage(uint renderbuffer, PixelLayout layout, int width, int height, int samples)
    {
        _gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, renderbuffer);
        // Zero samples means plain storage, so a count of 1 is passed on as 0. All attachments of
        // one framebuffer must agree in this.
        _gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples > 1 ? (uint)samples : 0u, Formats(layout).Item1, (uint)width, (uint)height);
    }

    public void AttachRenderbuffer(uint renderbuffer, bool depth) => _gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer,
        depth ? FramebufferAttachment.DepthAttachment : FramebufferAttachment.ColorAttachment0, RenderbufferTarget.Renderbuffer, renderbuffer);

    public void AttachTexture(uint texture) =>
        _gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);

    /// <summary>Draws depth only, into one layer.</summary>
    public void AttachDepthLayer(uint texture, int layer)
    {
        // With no colour attached, drawing and reading colours are switched off. The framebuffer
        // bound now remembers both switches.
        _gl.FramebufferTextureLayer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, texture, 0, layer);
        _gl.DrawBuffer(DrawBufferMode.None);
        _gl.ReadBuffer(ReadBufferMode.None);
    }

    /// <summary>
    /// Ask after everything is attached; the answer is about the framebuffer bound now.
    /// </summary>
    public bool IsFramebufferComplete => _gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) == GLEnum.FramebufferComplete;

    /// <summary>Copies colours between frame buffers of one size, averaging samples.</summary>
    public void Resolve(uint from, uint to, int width, int height)
    {
        // Afterwards the two framebuffers stay bound for reading and drawing, so bind a target
        // before the next draw. The scissor also limits the copy.
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        _gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    /// <summary>From the frame buffer bound now; waits until it is finished.</summary>
    public void ReadPixels(int width, int height, Span<Color32> into)
    {
        // Rows come bottom first. The span must hold width * height pixels, and the framebuffer
        // must not be a sampled one.
        fixed (Color32* first = into)
            _gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, first);
    }

    // ---- state

    public void Viewport(int x, int y, int width, int height) => _gl.Viewport(x, y, (uint)width, (uint)height);

    /// <summary>
    /// Depth is always included, but OpenGL obeys the current state here: with DepthWrite off the
    /// depth stays as it was, and an active scissor limits the area.
    /// </summary>
    public void Clear(Vector4 color, bool withColor = true)
    {
        _gl.ClearColor(color.X, color.Y, color.Z, color.W);
        _gl.Clear((withColor ? ClearBufferMask.ColorBufferBit : 0) | ClearBufferMask.DepthBufferBit);
    }

    public void DepthTest(bool on) => Switch(EnableCap.DepthTest, on);
    public void DepthWrite(bool on) => _gl.DepthMask(on);
    /// <summary>
    /// When on, geometry beyond the near and far planes is kept with its depth clamped instead of
    /// being cut away.
    /// </summary>
    public void DepthClamp(bool on) => Switch(EnableCap.DepthClamp, on);
    public void Cull(bool on) => Switch(EnableCap.CullFace, on);
    /// <summary>
    /// A mirroring transform reverses the winding on screen, so with culling on, the wrong setting
    /// hides the faces that should show.
    /// </summary>
    public void FrontFace(bool clockwise) => _gl.FrontFace(clockwise ? FrontFaceDirection.CW : FrontFaceDirection.Ccw);

    /// <summary>
    /// The slope part grows with the tilt of the triangle, the constant part doesn't. Two zeros
    /// switch the offset off.
    /// </summary>
    public void DepthOffset(float slope, float constant)
    {
        Switch(EnableCap.PolygonOffsetFill, slope != 0f || constant != 0f);
        _gl.PolygonOffset(slope, constant);
    }

    public void Blend(bool on) => Switch(EnableCap.Blend, on);

    public void BlendFactors(BlendFactor source, BlendFactor target, BlendFactor alphaSource, BlendFactor alphaTarget) =>
        _gl.BlendFuncSeparate(Factor(source), Factor(target), Factor(alphaSource), Factor(alphaTarget));

    public void Scissor(bool on, int x, int y, int width, int height)
    {
        Switch(EnableCap.ScissorTest, on);
        // The origin is the lower left corner. Negative sizes become 0 first, because a cast of -1
        // to uint would give 4294967295.
        if (on)
            _gl.Scissor(x, y, (uint)Math.Max(0, width), (uint)Math.Max(0, height));
    }

    private void Switch(EnableCap what, bool on)
    {
        if (on)
            _gl.Enable(what);
        else
            _gl.Disable(what);
    }

    /// <summary>
    /// One has no arm of its own and comes from the default, as does any value not listed.
    /// </summary>
    private static GLEnum Factor(BlendFactor factor) => factor switch
    {
        BlendFactor.Zero => GLEnum.Zero,
        BlendFactor.DstColor => GLEnum.DstColor,
        BlendFactor.SrcColor => GLEnum.SrcColor,
        BlendFactor.OneMinusDstColor => GLEnum.OneMinusDstColor,
        BlendFactor.SrcAlpha => GLEnum.SrcAlpha,
        BlendFactor.OneMinusSrcColor => GLEnum.OneMinusSrcColor,
        BlendFactor.DstAlpha => GLEnum.DstAlpha,
        BlendFactor.OneMinusDstAlpha => GLEnum.OneMinusDstAlpha,
        BlendFactor.SrcAlphaSaturate => GLEnum.SrcAlphaSaturate,
        BlendFactor.OneMinusSrcAlpha => GLEnum.OneMinusSrcAlpha,
        _ => GLEnum.One,
    };

    // ---- programs

    /// <summary>Throws with the driver's words when a source doesn't compile.</summary>
    public uint CreateProgram(string name, string vertex, string fragment)
    {
        uint program = _gl.CreateProgram();
        uint v = Compile(name, ShaderType.VertexShader, vertex), f = Compile(name, ShaderType.FragmentShader, fragment);
        _gl.AttachShader(program, v);
        _gl.AttachShader(program, f);
        _gl.LinkProgram(program);
        // A shader marked for deletion lives on while it is attached, so both go away together
        // with the program.
        _gl.DeleteShader(v);
        _gl.DeleteShader(f);
        if (_gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"Shader {name} can't be linked: {_gl.GetProgramInfoLog(program)}");
        return program;
    }

    private uint Compile(string name, ShaderType type, string source)
    {
        uint shader = _gl.CreateShader(type);
        _gl.ShaderSource(shader, source);
        _gl.CompileShader(shader);
        // A failed compilation raises nothing by itself, so the status is asked for and the
        // driver's log goes into the exception.
        if (_gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidOperationException($"{type} {name} can't be compiled: {_gl.GetShaderInfoLog(shader)}");
        return shader;
    }

    public void UseProgram(uint program) => _gl.UseProgram(program);

    /// <summary>Does nothing for a block that the program doesn't use.</summary>
    public void BindBlock(uint program, string block, uint slot)
    {
        // An unknown block, or one the compiler removed, gives the largest uint as its index.
        uint index = _gl.GetUniformBlockIndex(program, block);
        if (index != uint.MaxValue)
            _gl.UniformBlockBinding(program, index, slot);
    }

    /// <summary>Which unit a sampler of the program in use reads.</summary>
    public void SamplerUnit(uint program, string sampler, int unit)
    {
        // The answer is -1 for a sampler that is unknown or was removed as unused. The value goes
        // to the program in use, so UseProgram has to come first with the same program.
        int location = _gl.GetUniformLocation(program, sampler);
        if (location >= 0)
            _gl.Uniform1(location, unit);
    }

    // ---- time

    public uint CreateQuery() => _gl.GenQuery();
    /// <summary>
    /// Only one such measurement can run at a time, so pairs of BeginTime and EndTime must not be
    /// nested.
    /// </summary>
    public void BeginTime(uint query) => _gl.BeginQuery(QueryTarget.TimeElapsed, query);
    public void EndTime() => _gl.EndQuery(QueryTarget.TimeElapsed);

    /// <summary>Nanoseconds; false while the graphics card is not there yet.</summary>
    public bool TryReadTime(uint query, out long nanoseconds)
    {
        // Asking for the result itself would wait for the graphics card, so readiness is asked
        // first. On false, nanoseconds is 0 and the caller can try the same query later.
        _gl.GetQueryObject(query, QueryObjectParameterName.ResultAvailable, out int ready);
        nanoseconds = 0;
        if (ready != 0)
            _gl.GetQueryObject(query, QueryObjectParameterName.Result, out nanoseconds);
        return ready != 0;
    }
}

/// <summary>
/// Layers are picked by whole number and not blended with each other, while a smooth volume blends
/// between slices too.
/// </summary>
internal enum TextureShape : byte { Flat, Layers, Volume }
