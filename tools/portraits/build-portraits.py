#!/usr/bin/env python3
"""Turns portrait sources (*.svgx) into plain SVG: point lists become paths, parts become clip groups.

build-portraits.py SOURCE.svgx...             every picture goes to its address below content/
build-portraits.py -o FOLDER SOURCE.svgx...   every picture goes to FOLDER, under its short name"""
import os, sys, re, math, xml.etree.ElementTree as ET
CONTENT=os.path.join(os.path.dirname(os.path.abspath(__file__)),'..','..','content')
INK="#121c26"; RD="8,9"; SD="-12,-10"
def sub(a,b): return (a[0]-b[0],a[1]-b[1])
def add(a,b): return (a[0]+b[0],a[1]+b[1])
def mul(a,k): return (a[0]*k,a[1]*k)
def ln(a): return math.hypot(*a)
def unit(a):
    l=ln(a) or 1; return (a[0]/l,a[1]/l)
def dot(a,b): return a[0]*b[0]+a[1]*b[1]
def f(v):
    s=f"{v:.1f}"
    if s.endswith(".0"): s=s[:-2]
    return "0" if s=="-0" else s
def P(p): return f(p[0])+" "+f(p[1])

def tangent(p0,p1,p2):
    a,b=sub(p1,p0),sub(p2,p1); la,lb=ln(a) or 1,ln(b) or 1
    t=add(mul(a,lb/la),mul(b,la/lb))
    return unit(t) if ln(t)>1e-6 else unit(b)
def handle(p1,t1,p2,t2):
    c=ln(sub(p2,p1)); d=max(-1,min(1,dot(t1,t2))); th=math.acos(d)
    k=c/3/max(.35,math.cos(th/4)**2)
    return add(p1,mul(t1,k)),sub(p2,mul(t2,k))
def parse(txt):
    """tokens: x,y  x,y!  bN  fN,A,L"""
    pts=[];segs=[]
    for t in txt.replace('/',' ').split():
        if t[0]=='b' : segs[-1]=('b',float(t[1:]))
        elif t[0]=='f': segs[-1]=('f',)+tuple(float(x) for x in t[1:].split(','))
        else:
            c=t.endswith('!'); t=t.rstrip('!'); x,y=t.split(',')
            pts.append([(float(x),float(y)),c]); segs.append(None)
    return pts,segs
def beziers(pts,segs,closed):
    n=len(pts); out=[]
    for i,s in enumerate(segs):   # ends of special segments are corners
        if s and (closed or i<n-1): pts[i][1]=True; pts[(i+1)%n][1]=True
    if not closed: pts[0][1]=True; pts[-1][1]=True
    def tan(i):
        return tangent(pts[(i-1)%n][0],pts[i][0],pts[(i+1)%n][0])
    for i in range(n if closed else n-1):
        j=(i+1)%n; a,b=pts[i][0],pts[j][0]; ca,cb=pts[i][1],pts[j][1]; s=segs[i]
        u=unit(sub(b,a)); nrm=(u[1],-u[0]); L=ln(sub(b,a))
        if s and s[0]=='b':
            m=add(mul(add(a,b),.5),mul(nrm,2*s[1])); out.append(('Q',a,m,b)); continue
        if s and s[0]=='f':
            N=int(s[1]);A=s[2];lean=s[3] if len(s)>3 else .3; bow=s[4] if len(s)>4 else 0
            def base(t): return add(add(a,mul(u,L*t)),mul(nrm,4*bow*t*(1-t)))
            for k in range(N):
                p,q=base(k/N),base((k+1)/N); w=ln(sub(q,p)); uu=unit(sub(q,p)); nn=(uu[1],-uu[0])
                amp=A*(1 if k%2==0 else .7); g=abs(lean)
                if lean>=0: s0,s1,d=p,q,uu
                else: s0,s1,d=q,p,mul(uu,-1)
                tip=add(add(s0,mul(d,w*(.5+g))),mul(nn,amp))
                c1=add(add(s0,mul(d,w*.25)),mul(nn,amp*.85))       # full side of the lock
                c2=add(add(s1,mul(d,w*(g-.5)*.25)),mul(nn,amp*.35)) # hollow side
                if lean>=0: out.append(('Q',p,c1,tip)); out.append(('Q',tip,c2,q))
                else: out.append(('Q',p,c2,tip)); out.append(('Q',tip,c1,q))
            continue
        if ca and cb: out.append(('L',a,b)); continue
        if not ca: ta=tan(i)
        if not cb: tb=tan(j)
        if ca: ta=sub(mul(u,2*dot(u,tb)),tb)
        if cb: tb=sub(mul(u,2*dot(u,ta)),ta)
        c1,c2=handle(a,ta,b,tb); out.append(('C',a,c1,c2,b))
    return out
def emit(bz,closed,fine=False):
    xs=[p[0] for s in bz for p in s[1:]]; ys=[p[1] for s in bz for p in s[1:]]
    big=not fine and max(max(xs)-min(xs),max(ys)-min(ys))>70      # large shapes need no decimals
    n=0 if big else 1
    def R(p): return round(p[0],n),round(p[1],n)
    at=R(bz[0][1]); d="M"+P(at)
    for s in bz:      # steps from point to point are shorter than places
        d+=s[0].lower()+" ".join(P(sub(R(p),at)) for p in s[2:]).replace(" -","-"); at=R(s[-1])
    return d+("z" if closed else "")
def path(txt):
    """several contours split by / ; @c closed @o open"""
    res=""
    for part in re.findall(r'@[co][^@]*',txt):
        closed=part[1]=='c'; pts,segs=parse(part[2:]); res+=emit(beziers(pts,segs,closed),closed)
    return res
def ev(s,t):
    if s[0]=='L': return add(mul(s[1],1-t),mul(s[2],t))
    if s[0]=='Q':
        a,b,c=s[1:]; return add(add(mul(a,(1-t)**2),mul(b,2*t*(1-t))),mul(c,t*t))
    a,b,c,d=s[1:]; m=1-t
    return add(add(mul(a,m**3),mul(b,3*m*m*t)),add(mul(c,3*m*t*t),mul(d,t**3)))
def brush(txt,w,prof):
    pts,segs=parse(txt); bz=beziers(pts,segs,False)
    k=4 if len(bz)==1 else 2
    S=[]
    for i,s in enumerate(bz):
        for j in range(k): S.append(ev(s,j/k))
    S.append(ev(bz[-1],1)); n=len(S)-1
    tot=[0]
    for i in range(n): tot.append(tot[-1]+ln(sub(S[i+1],S[i])))
    def width(t):
        if prof not in ('in','out'): return w*math.sin(math.pi*t)**.75
        if prof=='out': t=1-t
        return w*math.sin(math.pi/2*min(1,t*1.15))**.8 if t<.87 else w*max(0,math.cos((t-.87)/.13*math.pi/2))**.6
    l=[];r=[]
    for i in range(1,n):
        t=unit(sub(S[i+1],S[i-1])); nn=(t[1],-t[0]); h=width(tot[i]/tot[-1])/2
        l.append(add(S[i],mul(nn,h))); r.append(sub(S[i],mul(nn,h)))
    allp=[[S[0],True]]+[[p,False] for p in l]+[[S[-1],True]]+[[p,False] for p in reversed(r)]
    return emit(beziers(allp,[None]*len(allp),True),True,True)

class Out:
    def __init__(s): s.L=[]
    def open(s,tag,at,self=False):
        a="".join(f' {k}="{v}"' for k,v in at.items() if v is not None)
        s.L.append(f"<{tag}{a}{'/' if self else ''}>")
    def close(s,tag): s.L.append(f"</{tag}>")
def short(body):
    """the same picture in fewer characters: the files are built, their sources are what people read"""
    names={}
    for i in dict.fromkeys(re.findall(r'\bid="([^"]+)"',body)):
        n=len(names); names[i]=(chr(97+n//26-1) if n>25 else '')+chr(97+n%26)
    used=set(re.findall(r'#([^")]+)[")]',body))
    body=re.sub(r' id="([^"]+)"',lambda m:f' id="{names[m[1]]}"' if m[1] in used else '',body)
    body=re.sub(r'(href="#|url\(#)([^")]+)',lambda m:m[1]+names.get(m[2],m[2]),body)
    def steps(m):
        d=re.sub(r'(?<![\d.])0\.(?=\d)','.',m[1])
        for c in 'clq':     # a command that repeats needs no second letter
            d=re.sub(rf'(?<={c})([^a-zA-Z]+(?:{c}[^a-zA-Z]+)+)',lambda r:r[1].replace(c,' '),d)
        return f' d="{d.replace(" -","-")}"'
    return re.sub(r' d="([^"]+)"',steps,body)
sil=[]
def walk(e,o,tr):
    if e.tag is ET.Comment: return
    at=dict(e.attrib); tag=e.tag
    if 'd' in at and '@' in at['d']: at['d']=path(at['d'])
    if tag=='ink':
        w=float(at.pop('w','6')); pr=at.pop('p','mid'); at['d']=brush(e.attrib['d'],w,pr)
        at.setdefault('fill',INK); o.open('path',at,True); return
    if tag=='part':
        i=at['id']; rim=at.get('rim'); shade=at.get('shade'); base=at['fill']; sw=at.get('sw','6')
        rd=[float(x) for x in at.get('rd',RD).split(',')]; sd=[float(x) for x in at.get('sd',SD).split(',')]
        t=(tr+" "+at['transform']).strip() if 'transform' in at else tr
        if at.get('out','1')=='1': sil.append((i,t))
        if 'transform' in at: o.open('g',{'transform':at['transform']})
        o.open('defs',{}); o.open('path',{'id':i,'d':at['d']},True)
        if rim or shade or at.get('bounce'): o.open('path',{'id':'not-'+i,'fill-rule':'evenodd','d':'M-400-400H900V1000H-400Z'+at['d']},True)
        o.open('clipPath',{'id':'in-'+i}); o.open('use',{'href':'#'+i},True); o.close('clipPath'); o.close('defs')
        o.open('g',{'clip-path':f'url(#in-{i})'})
        o.open('use',{'href':'#'+i,'fill':base},True)
        for c in e:
            if c.tag!='over': walk(c,o,t)
        def N(fill,op,d): o.open('use',{'href':'#not-'+i,'fill':fill,'fill-opacity':op,'transform':f'translate({f(d[0])} {f(d[1])})'},True)
        if shade: N(shade,at.get('so'),sd)
        if at.get('bounce'): N(at['bounce'],at.get('bo'),[float(x) for x in at.get('bd','-4,-3').split(',')])
        if rim: N(rim,at.get('ro'),rd)
        for c in e:
            if c.tag=='over':
                for k in c: walk(k,o,t)
        o.close('g')
        if float(sw)>0: o.open('use',{'href':'#'+i,'fill':'none','stroke':at.get('stroke',INK),'stroke-width':sw},True)
        if 'transform' in at: o.close('g')
        return
    if tag=='g' and 'transform' in at: tr=(tr+" "+at['transform']).strip()
    if len(e)==0: o.open(tag,at,True); return
    o.open(tag,at)
    for c in e: walk(c,o,tr)
    o.close(tag)
def keep(e,form):
    """leaves out what `only` and `not` reserve for other forms"""
    for c in list(e):
        if c.tag is ET.Comment: continue
        only,no=c.attrib.pop('only',None),c.attrib.pop('not','')
        if only is not None and form not in only.split() or form in no.split(): e.remove(c)
        else: keep(c,form)
def draw(txt,colours,form,dst):
    global sil,INK,RD,SD; sil=[]
    pal=dict(re.findall(r'\$(\w+)\s*=\s*(#[0-9a-fA-F]{3,8}|\d+)',txt[:txt.find('-->')])); pal.update(colours)
    txt=re.sub(r'<!--\s*(palette|form).*?-->','',txt,flags=re.S)
    txt=re.sub(r'\$(\w+)',lambda m:pal[m[1]],txt)
    root=ET.fromstring(txt,parser=ET.XMLParser(target=ET.TreeBuilder(insert_comments=True)))
    keep(root,form)
    a=root.attrib; ow=a.get('outline','13'); w,h=a.get('w','480'),a.get('h','640')
    INK=a.get('ink','#121c26'); RD=a.get('rd','8,9'); SD=a.get('sd','-12,-10')
    o=Out()
    for c in root: walk(c,o,'')
    # Behind everything lies the outer ink line: every silhouette part once more.
    body=[f'<g fill="{INK}" stroke="{INK}" stroke-width="{ow}">']
    for i,t in sil: body.append(f'<use href="#{i}"'+(f' transform="{t}"' if t else '')+'/>')
    body="\n".join(body+['</g>']+o.L)
    # A skill's scene shows its figure without a frame.
    reach='72' if '/SkillCutouts/' in dst else a.get('reach','')
    reach=reach and f' overflow="visible" data-reach="{reach}"'
    head=f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {w} {h}" width="{w}" height="{h}" stroke-linejoin="round"{reach}>'
    os.makedirs(os.path.dirname(dst),exist_ok=True)
    with open(dst,'w',encoding='utf8') as file: file.write(f"{head}\n{short(body)}\n</svg>\n")
    print(f"{os.path.getsize(dst)/1024:5.1f} KB  {os.path.relpath(dst)}")
def build(src,folder):
    txt=open(src,encoding='utf8').read(); name=os.path.basename(src).replace('.svgx','')
    at=re.search(r'<svg[^>]*\bat="([^"]+)"',txt)
    pictures=[]
    for m in re.finditer(r'<!--\s*form (\S+) at=(\S+)(.*?)-->',txt,flags=re.S):
        pictures.append((m[1],m[1],m[2],dict(re.findall(r'\$(\w+)\s*=\s*(#[0-9a-fA-F]{3,8}|\d+)',m[3]))))
    if at or not pictures: pictures.insert(0,('',name,at and at[1],{}))     # without an address a source holds forms only
    for form,short,address,colours in pictures:
        if not folder and not address: sys.exit(f"{src}: no address (at=\"Generals/...\") and no -o FOLDER")
        draw(txt,colours,form,os.path.join(folder,short+'.svg') if folder else os.path.normpath(os.path.join(CONTENT,address+'.svg')))
if __name__=='__main__':
    args=sys.argv[1:]; folder=None
    if args[:1]==['-o']: folder=args[1]; args=args[2:]
    for source in args: build(source,folder)
